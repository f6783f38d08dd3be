using Tollaven.Engine;

namespace Tollaven;

public enum DeviceTier { Low, Medium, High }

/// <summary>Sorts machines into classes, by what the system says about them.</summary>
public static class DeviceTiers
{
    /// <summary>Drivers that draw on the processor, because there is no graphics chip.</summary>
    static readonly string[] softwareDrivers = ["llvmpipe", "softpipe", "SwiftShader", "Microsoft Basic", "GDI Generic"];
    static readonly string[] weakChips = ["HD Graphics 2000", "HD Graphics 3000", "HD Graphics 4", "Mali-", "V3D", "PowerVR"];
    /// <summary>
    /// Graphics cards with their own memory, and chips that are as fast. They are listed by name, because drivers don't always report
    /// the memory.
    /// </summary>
    static readonly string[] strongChips = ["GeForce", "RTX", "Quadro", " RX ", "Radeon Pro", "Arc(TM) A", "Arc(TM) B", "Apple M"];

    public static DeviceTier Classify(Machine machine)
    {
        var (memory, processors) = (machine.MemoryMB, machine.Processors);
        var isWeak = ContainsAny(machine.Chip, weakChips);
        var isStrong = !isWeak && ContainsAny(machine.Chip, strongChips);
        var isModern = machine.OpenGL >= 41;
        var score = memory switch { > 6144 => 4, > 4096 => 3, > 3072 => 2, _ => 0 }
            + processors switch { > 7 => 2, > 5 => 1, _ => 0 }
            + (isStrong ? 4 : isWeak ? -2 : 0)
            + (isModern ? 3 : 1)
            + (machine.LargestPicture > 8191 ? 1 : 0)
            + (machine.Is64Bit ? 1 : -2)
            - (memory <= 4096 && machine.ScreenPixels > 3_500_000 ? 2 : 0);

        if (machine.Chip == "" || ContainsAny(machine.Chip, softwareDrivers))
            return DeviceTier.Low;
        if (memory <= 3072 || memory <= 4096 && isWeak || !machine.Is64Bit && processors <= 4 || score <= 5)
            return DeviceTier.Low;
        return score >= 12 && isStrong && isModern && processors >= 8 && memory >= 6144 ? DeviceTier.High : DeviceTier.Medium;
    }

    static bool ContainsAny(string source, string[] values) =>
        values.Any(value => source.Contains(value, StringComparison.OrdinalIgnoreCase));
}
