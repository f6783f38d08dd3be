namespace Tollaven;

public readonly record struct DirtCleaned;
