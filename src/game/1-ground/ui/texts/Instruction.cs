namespace Tollaven;

/// <summary>What the player is told just now, in English.</summary>
public readonly record struct Instruction(string Title, string Body = "");
