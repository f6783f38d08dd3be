using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class AssetTests
{
    readonly Assets assets = new(Path.Combine(AppContext.BaseDirectory, "assets"));

    [Fact]
    public void EveryModelPictureAndSoundOpens()
    {
        var names = assets.Files.GroupBy(Path.GetExtension).ToDictionary(files => files.Key!, files => files.ToArray());
        Assert.All(names[".glb"], file => Assert.NotEmpty(assets.Model(file["models/".Length..^4]).Make().Name));
        Assert.All(names[".png"], file => Assert.NotEmpty(assets.Picture(file["pictures/".Length..^4]).Pixels));
        Assert.All(names[".ogg"], file => Assert.True(assets.Recording(file["sounds/".Length..^4]).Length > 0.01));
    }

    [Fact]
    public async Task MusicIsDecodedAtAnyPosition()
    {
        var music = assets.Recording("stationDay");
        using var file = new NVorbis.VorbisReader(Path.Combine(AppContext.BaseDirectory, "assets/sounds/stationDay.ogg"));
        var whole = new float[file.TotalSamples * file.Channels];
        file.ReadSamples(whole, 0, whole.Length);
        void AssertIsDecoded(int second)
        {
            var kept = music.Samples.ToArray();
            Assert.InRange(kept.Length, 1, whole.Length / 5);
            var frames = Enumerable.Range(second * music.Rate, music.Rate).ToList();
            Assert.Equal(frames.Select(at => (short)(whole[at * file.Channels] * short.MaxValue)),
                frames.Select(at => kept[music.Place(at)]));
        }
        var last = (int)music.Length - 1;
        foreach (var second in (int[])[0, 4, 8, 12, 50, 5, last, 1, last])
        {
            await music.Prepare(second);
            AssertIsDecoded(second);
        }
        // The beginning is ready while the device still plays the end, so a loop has no gap.
        Assert.True(music.Prepare(0).IsCompleted);
        AssertIsDecoded(last);
        AssertIsDecoded(0);
    }

    // East in the artists' files is east in the game, and their front faces north. Otherwise, all lettering would be mirrored.
    [Theory]
    [InlineData("Left door", -1.3, 0.42, -0.1, 0)]
    [InlineData("TV", -7.45, 3.5, -7, 90)]
    public void PartsOfAModelAreWhereTheArtistPutThem(string name, float east, float up, float north, float yaw)
    {
        var part = assets.Model("market").Make().Part(name);
        Assert.Equal(0, Vector3.Distance(new(east, up, north), part.Position), 3);
        Assert.Equal(0, Geometry.AngleTo(yaw, part.Rotation.Yaw()), 2);
    }

    [Fact]
    public void TrianglesAreClockwiseSeenFromOutside()
    {
        var mesh = assets.Model("pump").Root.Mesh!;
        foreach (var corner in mesh.Indices.Chunk(3))
        {
            var (a, b, c) = (mesh.Points[corner[0]], mesh.Points[corner[1]], mesh.Points[corner[2]]);
            Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), mesh.Normals[corner[0]]) >= 0);
        }
    }

    [Theory]
    [InlineData("casino")]
    [InlineData("car_sedan")]
    [InlineData("person_lena")]
    [InlineData("starter_cooler")] // the round ends of its sign have faces without any width
    public void SimplifiedMeshKeepsItsSizeAndColours(string model)
    {
        const float Error = 0.12f;
        var fine = assets.Model(model).Meshes.Select(part => part.Mesh!).MaxBy(mesh => mesh.Triangles)!;
        var coarse = fine.Within(Error);
        Assert.Same(fine, fine.Within(0.001f));
        Assert.InRange(coarse.Triangles, 12, fine.Triangles * 0.8);
        Assert.InRange(Vector3.Distance(fine.Bounds.Size, coarse.Bounds.Size), 0, Error);
        Assert.InRange(coarse.Bounds.Most.Y, fine.Bounds.Most.Y - Error / 2, fine.Bounds.Most.Y);
        Assert.Subset(fine.Colours.ToHashSet(), coarse.Colours.ToHashSet());
        Assert.Equal(fine.Parts.Select(part => part.Material), coarse.Parts.Select(part => part.Material));
        Assert.Equal(coarse.Indices.Length, coarse.Parts.Sum(part => part.Count));
        Assert.Equal(fine.BoneWeights.Length == 0 ? 0 : coarse.Points.Length, coarse.BoneWeights.Length);
    }

    [Fact]
    public void SimplifiedLampKeepsItsThinPole()
    {
        const float Middle = 2; // metres above the ground, between the foot and the arm
        var lamp = assets.Model("lamp").Meshes.Select(part => part.Mesh!).MaxBy(mesh => mesh.Triangles)!.Within(0.3f);
        var faces = lamp.Indices.Chunk(3).Select(face => face.Select(point => lamp.Points[point].Y));
        Assert.Contains(faces, heights => heights.Min() < Middle && heights.Max() > Middle);
    }

    [Fact]
    public void SignOnASimplifiedCounterDoesntSinkIn()
    {
        const float CountersFront = 0.4f, SignsFront = 0.405f, Letters = 0.409f;
        var counter = assets.Model("fuel_counter").Meshes.Select(part => part.Mesh!).MaxBy(mesh => mesh.Triangles)!.Within(0.1f);
        Assert.Contains(counter.Indices.Chunk(3), face => face.All(point =>
            counter.Points[point] is { Y: < 1, Z: > (CountersFront + SignsFront) / 2 and < (SignsFront + Letters) / 2 }));
    }

    [Fact]
    public void ErrorForAMissingFileSuggestsTheClosestName() =>
        Assert.Contains("models/pump.glb", Assert.Throws<FileNotFoundException>(() => assets.Model("Pumpe")).Message);
}
