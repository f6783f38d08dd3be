using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A card above the box that the player looks at. It shows the product and how many are left.</summary>
public sealed class BoxInformationUI : StationInformationCard
{
    static readonly Vector3[] corners = [new(-0.5f, 1, -0.5f), new(0.5f, 1, -0.5f), new(-0.5f, 1, 0.5f), new(0.5f, 1, 0.5f)];
    static readonly Vector3 over = new(0, 0.08f, 0);

    readonly PictureView image;
    readonly Label name, count;
    DeliveredBox? target;

    public BoxInformationUI() : base("Box card", new(340, 140))
    {
        Padding = new(18, 16, 18, 18);
        Gap = 16;
        var well = Add(new Element { Width = 96 });
        well.On(Style.Row, 20);
        image = well.Add(new PictureView { Margin = 9, Sizing = Sizing.Visible });
        name = new("", StationUITheme.Text(TextRole.Body, size: 24) with { Across = Align.Start, Wrap = true, Lines = 2 });
        count = new("", StationUITheme.Text(TextRole.Caption, size: 22) with { Across = Align.Start, Lines = 1 });
        Add(new Column { Grow = 1, Along = 0.5f, Gap = 4, Content = { name, count } });
    }

    public void OpenUI(DeliveredBox box)
    {
        image.Picture = Game.App.Assets.Picture(box.data.picture);
        name.Text = box.data.itemName;
        count.Text = $"Count: {box.Count}";
        if (target == box)
            return;
        target = box;
        Open();
    }

    public void CloseUI()
    {
        target = null;
        Active = false;
    }

    protected override void Follow()
    {
        if (target is not { IsDestroyed: false, IsCarried: false })
        {
            CloseUI();
            return;
        }
        // Above the highest corner on the screen, from any angle.
        var camera = Game.App.Look.Camera;
        var place = camera.ToScreen(target.Node.WorldPosition);
        foreach (var corner in corners)
            place.Y = MathF.Min(place.Y, camera.ToScreen(target.Node.ToWorld(corner * target.Size + over)).Y);
        FollowScreen(place);
    }
}
