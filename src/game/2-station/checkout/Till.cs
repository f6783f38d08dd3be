using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The till on a counter. Its screen shows the sum, and its drawer opens for cash.</summary>
public sealed class Till : Component
{
    const float DrawerWay = 0.26f;

    readonly Label sum = new("", StationUITheme.Text(TextRole.Title, size: 46) with { Colour = "#12384F", Lines = 1, EvenDigits = true })
    { Verbatim = true };
    Node drawer = null!;
    Vector3 shut;

    public bool IsOpen
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            drawer.MoveTo(shut - new Vector3(0, 0, value ? DrawerWay : 0), 0.18).Ease(Ease.CubicOut);
            (value ? Sounds.drawerOpen : Sounds.drawerClose).Play(Node.WorldPosition);
        }
    }

    protected override void Created()
    {
        drawer = Node.Part("Drawer");
        shut = drawer.Position;
        var screen = Node.Part("Screen").Add(new Canvas("Display")
        {
            UnitsPerMetre = 400,
            Size = new(160, 100),
            Position = new(0, 0, 0.004f),
        });
        screen.Add(sum.Put(8, 20, 144, 60));
        Show(0);
    }

    public void Show(int cents) => sum.ShowDollars(Money.Dollars(cents));
}
