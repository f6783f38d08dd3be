using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A page that takes the place of goods and cart. What it tells is looked up once a second.</summary>
abstract class TabletPage : Element
{
    /// <param name="title">Also the name of its icon.</param>
    protected TabletPage(string title) : base(title)
    {
        this.Put(324, 202, 1450, 930);
        Add(Icon(title)).Put(10, 6, 56, 56);
        Add(new Label(title, Text(44, Ink))).Put(84, 9, 900, 50);
        Add(new Watcher(this));
    }

    protected abstract void RefreshLiveData();

    sealed class Watcher(TabletPage page) : Component
    {
        double nextData;

        protected override void Enabled() => nextData = 0;

        protected override void LateUpdate()
        {
            if (Clock.Now < nextData)
                return;
            nextData = Clock.Now + 1;
            page.RefreshLiveData();
        }
    }
}
