using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What those need who show a balance.</summary>
/// <param name="IsShown">The HUD shows how it comes or goes, in place of the new amount alone.</param>
/// <param name="ScreenOrigin">Where in the window it comes from.</param>
/// <param name="UIOrigin">The button it comes from.</param>
public readonly record struct BalanceChange(
    double Before, double After, bool IsShown, Vector2? ScreenOrigin = null, Element? UIOrigin = null);
