using Tollaven.Engine;

namespace Tollaven;

/// <summary>Fills the free space next to the harbour's few workers. It says that more will come.</summary>
sealed class MoreStaffCard : BusinessCard
{
    const float ImageHeight = 300;

    public MoreStaffCard(Rect place) : base("Tablet staff service more")
    {
        this.Put(place.X, place.Y, place.Width, place.Height);
        var well = Begin(isSoon: true, ImageHeight);
        well.Add(new Panel(new(0, new Coat(0, "#E2E5E9"))));
        AddLock(well, 102);
        AddWords("More Staff", "New businesses bring new staff to hire.", [], isSoon: true, ImageHeight);
        AddAction(ComingSoon());
    }
}
