namespace Tollaven.Engine;

/// <summary>What is solid, or notices being touched.</summary>
public abstract class Collider : Component;
