using Xunit;

namespace Tollaven.Tests;

public sealed class HeatTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tollaven-");

    [Theory]
    [InlineData(74, "passive 70, passive 80", ThermalLevel.Nominal)]
    [InlineData(76, "passive 70, passive 80, critical 110", ThermalLevel.Warm)]
    [InlineData(81, "passive 80, critical 110", ThermalLevel.Hot)]
    [InlineData(89, "active 50, critical 100", ThermalLevel.Warm)]
    [InlineData(96, "critical 100", ThermalLevel.Critical)]
    [InlineData(60, "passive 0, critical 100", ThermalLevel.Nominal)]
    [InlineData(60, "passive 0, active 50", null)]
    public void HeatIsReportedBeforeLinuxSlowsTheMachineDown(int degrees, string points, ThermalLevel? level)
    {
        var zone = folder.CreateSubdirectory("thermal_zone3").FullName;
        folder.CreateSubdirectory("thermal_zone4"); // a sensor without readable values, because its device is asleep
        void Write(string file, string text) => File.WriteAllText(Path.Combine(zone, file), text + "\n");
        Write("temp", $"{degrees}000");
        foreach (var (i, point) in points.Split(", ").Index())
        {
            Write($"trip_point_{i}_type", point.Split(' ')[0]);
            Write($"trip_point_{i}_temp", point.Split(' ')[1] + "000");
        }
        var zones = new ThermalZones(folder.FullName);
        Assert.Equal(level, zones.Measure());
        Assert.True(SpinWait.SpinUntil(() => zones.Read() == level, 5000));
    }

    [Fact]
    public void HeatIsUnknownWithoutReadableSensors()
    {
        var file = Path.Combine(folder.FullName, "thermal");
        File.WriteAllText(file, "");
        Assert.Null(new ThermalZones(file).Measure());
        Assert.Null(new ThermalZones(file + "/none").Measure());
    }

    public void Dispose() => folder.Delete(recursive: true);
}
