using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Five glints spread over a picture. They pulse one after another.</summary>
public sealed class StationShopSparkle : Element
{
    public StationShopSparkle(int phase) : base("Golden rays & glints")
    {
        Glint[] glints = [.. Enumerable.Range(0, 5).Select(_ => Add(new Glint(30) { Anchor = Anchor.TopLeft, Opacity = 0.85f }))];
        Add(new EachFrame(() =>
        {
            for (var i = 0; i < glints.Length; i++)
            {
                glints[i].Offset = Bounds.Size * new Vector2(0.12f + 0.19f * i, i % 2 == 0 ? 0.32f : 0.62f);
                glints[i].Zoom = (4 + 3 * (float)Math.Sin(17 * phase + 1.8 * Clock.Now + i)) / 7;
            }
        }));
    }
}
