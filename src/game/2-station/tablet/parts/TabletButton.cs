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
        StateChanged.Add(_ => UpdateFace());
    }

    public Finish Finish
    {
        set
        {
            finish = value;
            UpdateFace();
        }
    }

    /// <summary>Makes the button look disabled although it can still be pressed, to tell the player what is missing.</summary>
    public bool LooksDisabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            UpdateFace();
        }
    }

    /// <summary>False for buttons that change their own face while they are disabled.</summary>
    protected bool TurnsGrey { get; init; } = true;

    void UpdateFace()
    {
        var isOff = TurnsGrey && (LooksDisabled || State == ControlState.Disabled);
        var isPale = isOff && Off(finish) == finish;
        face.Finish = isOff ? Off(finish) : State == ControlState.PointedAt ? Lit(finish) : finish;
        face.Tint = State == ControlState.Pressed ? "#D6E4F4" : Colour.White;
        Opacity = isPale ? PaleOpacity : 1; // only white faces fade; white letters on a coloured face stay readable
    }
}
