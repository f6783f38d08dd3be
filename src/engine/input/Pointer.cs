using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The mouse (−1) or a finger (from 0), and where it is in the window.</summary>
public readonly record struct Pointer(int Id, Vector2 Place);
