using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sits on a wallet of the HUD and shows how its balance changes. The balance itself is changed and saved before.</summary>
public sealed class CurrencyFlowPresentation(Label label, PictureView icon, Func<float> readBalance, Func<float, string> format) : Component
{
    public PictureView Icon => icon;

    protected override void Enabled() => Sync();

    public void Present(float before, float after, Vector2? screenOrigin, Element? uiOrigin) => Sync();

    /// <summary>Shows the balance as it is.</summary>
    public void Sync() => label.Text = format(readBalance());

    /// <summary>Where a button is in the window.</summary>
    public static Vector2? ScreenOrigin(Element? source) => source is { IsActive: true } ? source.OnScreen.Centre : null;

    /// <summary>Where a point of the world is in the window, if it can be seen. Zero is no place.</summary>
    public static Vector2? WorldOrigin(Vector3 position) => null;
}
