/*
 * Builds lights, stars and money under one root node and moves them all from a single running
 * clock. The owner calls Show every frame, and the root then copies the position and rotation of
 * the case, but not its scale, so the squash of a jump doesn't distort the effects. The age of the
 * burst drives the flash and an extra twinkle of the stars, and showsMoney hides the coins and the
 * note. Share and Swell turn times into strengths, which Face and Resize apply to the nodes.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The effects around the money case, so that players notice it from afar: lights, stars, two coins and a banknote.</summary>
public sealed class CashBoxGlitter
{
    const float StarSize = 20; // at this scale, a star is one unit of the case's model wide

    static readonly Vector3[] starPlaces =
    [
        new(-1.35f, 1.5f, 0.6f), new(1.3f, 0.35f, 0.9f), new(0.9f, 2.45f, 0), new(-1.2f, 0.1f, 0.9f), new(-0.6f, 2.55f, -0.2f),
    ];

    /// <summary>
    /// The light is strongest in the middle and gone at the rim: halfway out, near is 0.5 and the
    /// opacity a quarter of the amount. The colour moves from albedo to glow, so it doesn't depend
    /// on the scene's lighting.
    /// </summary>
    static readonly Surface light = new("Case light", """
        float near = max(1.0 - length(uv * 2.0 - 1.0), 0.0);
        opacity = amount * near * near;
        glow = albedo;
        albedo = vec3(0);
        """) { SeeThrough = true };

    readonly Node root, glint, floatingBill;
    readonly Node[] stars, orbitCoins;
    readonly MeshView glow, flash;
    float clock, moneyFade = 1;

    public CashBoxGlitter(Node root)
    {
        this.root = root;
        Game.App.Look.Add(light);
        glow = AddLight("#FFB52E", new(0, 1.1f, -1.2f), 3.6f);
        flash = AddLight("#FFD966", new(0, 1.1f, 1), 2.6f);
        stars = [.. starPlaces.Select(AddStar)];
        glint = AddStar(default);
        orbitCoins = [AddMoney("money_case_coin"), AddMoney("money_case_coin")];
        floatingBill = AddMoney("money_case_note");
    }

    MeshView AddLight(Colour colour, Vector3 place, float radius)
    {
        var sheet = new MeshBuilder("Light");
        sheet.Face(new(-radius, radius, 0), new(radius, radius, 0), new(radius, -radius, 0), new(-radius, -radius, 0));
        var node = root.Add(new Node("Light") { Position = place });
        node.Add(new UILookCamera());
        return node.Add(new MeshView(sheet.Build(), new Material(light.Name) { Colour = colour }) { CastsShadow = false });
    }

    Node AddStar(Vector3 place)
    {
        var star = root.Add(new Node("Star") { Position = place });
        star.Add(new MeshView(Sparkle.Star, Material.Glow) { CastsShadow = false });
        return star;
    }

    Node AddMoney(string model)
    {
        var money = root.Add(Game.App.Assets.Model(model).Make());
        money.Get<MeshView>()!.CastsShadow = false;
        return money;
    }

    /// <summary>Updates all effects for one frame.</summary>
    /// <param name="burstAge">Seconds since the lid flew open for a claim. Negative just before that.</param>
    public void Show(Node box, float delta, float burstAge, bool showsMoney)
    {
        clock += delta;
        (root.Position, root.Rotation) = (box.Position, box.Rotation);
        glow.Amount = 0.65f + 0.175f * MathF.Sin(1.65f * clock);
        // Full at the moment of the burst, half after 0.18 seconds and gone after 0.36.
        flash.Amount = burstAge < 0 ? 0 : Share(1 - burstAge / 0.36f);
        flash.Visible = flash.Amount > 0;

        for (var i = 0; i < stars.Length; i++)
        {
            // Each star twinkles for 0.72 of every 3.25 seconds, 0.62 seconds ahead of the star
            // before it. In a burst they follow each other by 0.035 seconds, so the fifth starts
            // at 0.14. The larger value wins, so a burst also shows on stars that are dark at that
            // moment.
            var twinkle = MathF.Max(Swell((0.62f * i + clock) % 3.25f / 0.72f), Swell((burstAge - 0.035f * i) / 0.4f));
            Face(stars[i], StarSize * twinkle * (i % 2 == 0 ? 0.16f : 0.11f), 31 * i + 105 * clock);
        }
        // The glint crosses from x = 1 to -1 in the first 0.75 of every 3.9 seconds. Then Swell
        // returns 0, which hides it until after the jump back to the start.
        var sweep = clock % 3.9f / 0.75f;
        glint.Position = new(1 - 2 * Share(sweep), 0.76f, 0.9f);
        Face(glint, StarSize * 0.1f * Swell(sweep), 0);

        // The money vanishes at once but takes 0.4 seconds to fade back in.
        moneyFade = showsMoney ? Geometry.Towards(moneyFade, 1, delta / 0.4f) : 0;
        for (var i = 0; i < orbitCoins.Length; i++)
        {
            // Half a turn lies between the two coins, so they stay on opposite sides of the orbit.
            var round = MathF.PI * i + 1.45f * clock;
            orbitCoins[i].Position = new(1.6f * MathF.Cos(round), 1.48f + 0.28f * MathF.Sin(1.25f * round), 1.1f - 0.3f * MathF.Sin(round));
            orbitCoins[i].Rotation = Geometry.Turn((1.7f * i + 4.1f * clock) / Geometry.Degrees);
            Resize(orbitCoins[i], moneyFade);
        }
        // In each round of 5.4 seconds the note grows for 0.45, starts to shrink at 3.2 and is
        // gone at 3.75. The offset of 1.2 makes it fully present when the clock starts.
        var visit = (clock + 1.2f) % 5.4f;
        var presence = Geometry.Smooth(Share(visit / 0.45f)) * (1 - Geometry.Smooth(Share((visit - 3.2f) / 0.55f)));
        floatingBill.Position = new(-1.92f - 0.12f * MathF.Sin(1.1f * clock), 1.95f + 0.16f * MathF.Sin(1.8f * clock), 1.12f);
        Face(floatingBill, moneyFade * presence, 13 * MathF.Sin(1.3f * clock));
    }

    static float Share(float value) => Math.Clamp(value, 0, 1);

    /// <summary>Rises from 0 to 1 and falls again while the share goes from 0 to 1.</summary>
    static float Swell(float share) => share is > 0 and < 1 ? MathF.Sin(MathF.PI * share) : 0;

    /// <summary>
    /// Sets the world rotation, so the thing faces the camera however the root is turned. Show
    /// therefore has to rotate the root first.
    /// </summary>
    static void Face(Node thing, float size, float roll)
    {
        thing.WorldRotation = Game.App.Look.Camera.Turn * Geometry.Turn(180, 0, roll);
        Resize(thing, size);
    }

    /// <summary>
    /// Things of size 0.01 or less are hidden, and the scale stops there, so it never becomes zero.
    /// </summary>
    static void Resize(Node thing, float size)
    {
        thing.Get<MeshView>()!.Visible = size > 0.01f;
        thing.Scale = new(MathF.Max(size, 0.01f));
    }
}
