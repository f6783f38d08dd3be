namespace Tollaven;

/// <summary>A message of the helper, in English.</summary>
public readonly record struct Instruction(string Title, string Body = "");
