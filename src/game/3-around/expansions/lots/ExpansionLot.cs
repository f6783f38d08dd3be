using System.Numerics;
using Tollaven.Engine;
using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>A fenced lot for a business that isn't bought yet. Once it can be bought, the billboard opens its card on the tablet.</summary>
public sealed class ExpansionLot(Entry entry, MeshView tape, MeshView face) : InteractableObject
{
    const float TapeHeight = 1, TapeWidth = 0.22f, TapeRepeat = 1.32f, TapeSag = 0.05f;

    /// <summary>The shader of tape and billboard. After dark the billboard shines as if lamps lit it from above.</summary>
    static readonly Surface print = new("Lot print", """
        vec3 ink = texture(picture, uv, -0.5).rgb;
        albedo = 0.7 * ink * ink;
        glow = ink * ink * (0.08 + amount * mix(0.2, 0.75 - 0.45 * uv.y, night));
        """, EveningLights.Night);

    static long paintedFrame;

    (bool Ready, string Language) shown;

    public Entry Entry => entry;
    /// <summary>The text on the billboard, below the picture.</summary>
    public string Caption => ExpansionLotArt.SignCaption(entry, shown.Ready);

    public override bool ConditionForFrame => StationExpansions.StateOf(entry, The.Stars.level) == StationExpansions.State.Ready;
    public override string ActionSprite => "Expand";
    public override bool AnswersTaps => true;

    public static Node Make(Entry entry)
    {
        Game.App.Look.Add(print);
        var lot = Props.Make("lot_" + entry.id);
        lot.Name = "Expansion lot " + entry.id;
        var billboard = lot.Part("Billboard");
        billboard.Part("Light").Add(new Lamp { Strength = 2.2f, Reach = 7.5f });

        var sheet = new MeshBuilder("Billboard face");
        sheet.Face(new(0.5f, 0.5f, 0), new(-0.5f, 0.5f, 0), new(-0.5f, -0.5f, 0), new(0.5f, -0.5f, 0));
        var face = billboard.Part("Face").Add(new MeshView(sheet.Build(), Material.Solid) { Amount = 1, CastsShadow = false });
        var posts = lot.Where(part => part.Name.StartsWith("Post", StringComparison.Ordinal)).OrderBy(post => post.Name);
        var tape = new MeshView(Tape([.. posts.Select(post => post.Position + new Vector3(0, TapeHeight, 0))]), Material.Solid);
        lot.Add(new Node("Tape")).Add(tape).Amount = 0.3f;
        lot.Add(new ExpansionLot(entry, tape, face) { Framed = billboard });
        return lot;
    }

    /// <summary>
    /// Makes the tape between the posts. The print fits a whole number of times between two posts, and can be read from both sides.
    /// </summary>
    static Mesh Tape(Vector3[] posts)
    {
        var mesh = new MeshBuilder("Tape");
        for (var i = 0; i < posts.Length; i++)
        {
            Span(posts[i], posts[(i + 1) % posts.Length]);
            Span(posts[(i + 1) % posts.Length], posts[i]);
        }
        return mesh.Build();

        void Span(Vector3 from, Vector3 to)
        {
            const int Pieces = 2; // per print
            var count = Pieces * Math.Max(1, (int)MathF.Round(Vector3.Distance(from, to) / TapeRepeat));
            var (outward, half) = (Vector3.Normalize(Vector3.Cross(Vector3.UnitY, to - from)), new Vector3(0, TapeWidth / 2, 0));
            for (var i = 0; i < count; i++)
            {
                var left = At(i);
                var right = At(i + 1);
                var u = (float)(i % Pieces) / Pieces;
                var first = mesh.Point(left + half, outward, new(u, 0));
                mesh.Point(right + half, outward, new(u + 1f / Pieces, 0));
                mesh.Point(right - half, outward, new(u + 1f / Pieces, 1));
                mesh.Point(left - half, outward, new(u, 1));
                mesh.Triangle(first, first + 1, first + 2);
                mesh.Triangle(first, first + 2, first + 3);
            }

            Vector3 At(float piece) => Vector3.Lerp(from, to, piece / count) + outward * 0.003f
                - new Vector3(0, TapeSag * 4 * piece / count * (1 - piece / count), 0);
        }
    }

    // Painting the pictures is slow, so only one lot does it in a frame.
    protected override void Update()
    {
        var now = (Ready: ConditionForFrame, Loc.Current);
        if (now == shown || paintedFrame == App.Frame)
            return;
        (shown, paintedFrame) = (now, App.Frame);
        tape.Materials = [new(print.Name) { Picture = ExpansionLotArt.Tape(entry, now.Ready) }];
        face.Materials = [new(print.Name) { Picture = ExpansionLotArt.Sign(entry, now.Ready) }];
    }

    public override void Interact()
    {
        base.Interact();
        The.Orders.orderComputerUI.OpenExpandUI(entry.id);
    }
}
