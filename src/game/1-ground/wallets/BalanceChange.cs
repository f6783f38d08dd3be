using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A changed balance, with everything that is needed to show the change.</summary>
/// <param name="IsShown">True if the HUD animates the change. Otherwise only the new amount appears.</param>
/// <param name="ScreenOrigin">The point in the window that the coins fly from.</param>
/// <param name="UIOrigin">The button that the coins fly from.</param>
public readonly record struct BalanceChange(
    double Before, double After, bool IsShown, Vector2? ScreenOrigin = null, Element? UIOrigin = null);
