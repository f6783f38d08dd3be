using Tollaven.Engine;

namespace Tollaven;

/// <summary>The curtain that hides how the casino is built and removed. It shows a loading screen.</summary>
public sealed class CasinoTransitionView : Canvas
{
    const float CloseTime = 0.28f;

    CasinoTransitionLook? look;

    public CasinoTransitionView() : base("Casino transition")
    {
        Level = CanvasLevels.CasinoCurtain;
        Reference = new(1600, 900);
        Hit = Hit.Shield;
        Active = false;
        Add(new EachFrame(() => look?.Tick(Clock.Delta)));
    }

    /// <summary>True to show velvet curtains instead of the picture of the entrance.</summary>
    public static bool ShowsCurtain { get; set; }

    public void Progress(float value) => look?.Progress(value);

    public IEnumerator<Wait> Close(bool exit)
    {
        var reading = App.Assets.Preload([CasinoEntranceView.File]);
        while (!reading.IsDone && !App.LoadsAtOnce)
            yield return Wait.Frame;
        look = Add<CasinoTransitionLook>(ShowsCurtain ? new CasinoReturnTransitionView(exit) : new CasinoEntranceView(exit));
        Active = true;
        for (var time = 0f; time < CloseTime; time += Clock.Delta)
        {
            Opacity = Geometry.Smooth(time / CloseTime);
            yield return Wait.Frame;
        }
        (Opacity, App.Look.ShowsWorld) = (1, false);
    }

    /// <summary>Fills the bar, and then uncovers the world.</summary>
    public IEnumerator<Wait> Open()
    {
        look!.Progress(1);
        yield return Wait.Until(() => look.IsComplete);
        App.Look.ShowsWorld = true;
        yield return Wait.Drawn; // the first frame of a place takes longest, and would swallow the fade
        for (var time = 0f; time < look.RevealTime; time += MathF.Min(Clock.Delta, 0.05f))
        {
            look.Reveal(time / look.RevealTime);
            yield return Wait.Frame;
        }
    }

    public void PutAway()
    {
        look?.Destroy();
        look = null;
        Active = false;
        App.Look.ShowsWorld = true;
        App.Assets.Forget([CasinoEntranceView.File]);
    }
}
