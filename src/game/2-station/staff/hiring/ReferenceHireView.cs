using Tollaven.Engine;

namespace Tollaven;

/// <summary>The left part of the hire window. It shows the worker and what they do.</summary>
public sealed class ReferenceHireView : Element
{
    const float Band = 104;

    readonly Element artwork;
    readonly PictureView tool;
    readonly Label description;

    public ReferenceHireView() : base("Role")
    {
        Add(new Panel(new(34, new Coat(0, "#996827", "#FFF7D7"))));
        var well = Add(new Sunburst("#7FD4FF", "#1E8FE8", 30) { Margin = 4 });
        well.Add(new StationShopSparkle(0));
        artwork = well.Add(new Element("Artwork") { Margin = new(0, 0, 0, Band + 12) });
        well.Add(new Panel(new(0, new Coat(0, "#FFF6E0")))).Put(0, 420, 440, 16);
        well.Add(new Panel(new(0, new Coat(0, "#FF6047", "#E4472F")))).Put(0, 434, 440, Band + 4);
        tool = well.Add(new PictureView { Sizing = Sizing.Visible }).Put(14, 322, 104, 104);
        description = well.Add(new Label("", StationUITheme.TextOn(Style.Close, 34) with { Wrap = true, Lines = 2 })).Put(16, 440, 400, 92);
    }

    public void Show(WorkerData worker)
    {
        artwork.DestroyChildren();
        artwork.Add(new TeamPicture([worker.name], 400)).Add(new StationPortraitFloat(0));
        (description.Text, tool.Picture) = (worker.does, StationUITheme.Icon(worker.icon));
    }
}
