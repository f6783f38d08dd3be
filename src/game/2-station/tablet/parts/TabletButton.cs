using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A button on the tablet's screen.</summary>
public class TabletButton : Button
{
    readonly Panel face;
    Finish finish;

    public TabletButton(string name, Finish finish, Action clicked) : base(null, name)
    {
        this.finish = finish;
        face = Add(new Panel(finish));
        Add(new ButtonFeel(this));
        Clicked.Add(Vibrations.Soft);
        Clicked.Add(clicked);
        StateChanged.Add(_ => Dress());
    }

    public Finish Finish
    {
        set
        {
            finish = value;
            Dress();
        }
    }

    /// <summary>While it can't be pressed. One that then says why stays readable.</summary>
    protected float DisabledOpacity { get; init; } = 0.35f;

    void Dress()
    {
        face.Finish = State == ControlState.PointedAt ? Lit(finish) : finish;
        face.Tint = State == ControlState.Pressed ? "#D6E4F4" : Colour.White;
        Opacity = State == ControlState.Disabled ? DisabledOpacity : 1;
    }
}
