using System.Collections.Concurrent;

namespace Tollaven.Engine;

/// <summary>What artists and writers made: read once, on any thread, then shared and never changed.</summary>
public sealed class Assets
{
    readonly string folder;
    readonly ConcurrentDictionary<string, Lazy<object>> read = new();

    public Assets(string folder)
    {
        this.folder = folder;
        // Asked by this list, a name counts to the letter on every system.
        Files = Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/')).ToHashSet()
            : [];
    }

    /// <summary>The files beside the program. All games of one process share them, or each would keep a copy of the town.</summary>
    public static Assets Shipped { get; } = new(Path.Combine(AppContext.BaseDirectory, "assets"));

    /// <summary>Paths such as "models/pump.glb".</summary>
    public IReadOnlySet<string> Files { get; }

    /// <summary>What lies in these folders, such as "models/casino". Folders inside them don't count.</summary>
    public IEnumerable<string> FilesIn(string[] folders) =>
        Files.Where(file => folders.Contains(file[..Math.Max(file.LastIndexOf('/'), 0)]));

    /// <summary>The models in these folders. Each is read when its turn comes.</summary>
    public IEnumerable<Model> ModelsIn(string[] folders) =>
        FilesIn(folders).Where(file => file.EndsWith(".glb", StringComparison.Ordinal)).Select(Read<Model>);

    public Model Model(string name) => Read<Model>($"models/{name}.glb");
    public Recording Recording(string name) => Read<Recording>($"sounds/{name}.ogg");
    /// <summary>"icons/Plus" is pictures/icons/Plus.png.</summary>
    public Picture Picture(string path) => Read<Picture>($"pictures/{path}.png");
    /// <summary>The same picture, or null where there is none, for those who can do without.</summary>
    public Picture? TryPicture(string path) => Files.Contains($"pictures/{path}.png") ? Picture(path) : null;
    /// <summary>A text file by its whole path: "station/scenery.json".</summary>
    public string Text(string path) => Read<string>(path);

    /// <summary>The file of a font, such as "Rubik_700Bold". Fonts lie beside the program, not among our own work.</summary>
    public static string Font(string name)
    {
        var fonts = Path.Combine(AppContext.BaseDirectory, "fonts");
        var file = Path.Combine(fonts, name + ".ttf");
        return File.Exists(file) ? file : throw Missing(name, Directory.Exists(fonts) ? Directory.GetFiles(fonts, "*.ttf") : []);
    }

    /// <summary>Reads files ahead on other threads. One that is damaged says so when it is asked for.</summary>
    public Preload Preload(IEnumerable<string> files) => new(files.ToArray(), file =>
    {
        if (Read<object>(file) is Picture picture && PicturePrint.WindowLines > 0)
            picture.Print().Wait();
    });

    public bool IsInMemory(string file) => read.ContainsKey(file);

    /// <summary>Lets go of files that nothing shows any more. Whoever asks for one again has it read anew.</summary>
    public void Forget(IEnumerable<string> files)
    {
        foreach (var file in files)
        {
            if (!read.TryRemove(file, out var thing) || !thing.IsValueCreated)
                continue;
            (thing.Value as Picture)?.Forget();
            foreach (var part in (thing.Value as Model)?.Meshes ?? [])
                part.Mesh!.Forget();
        }
    }

    T Read<T>(string file) => (T)(read.GetValueOrDefault(file) ?? read.GetOrAdd(file, Later(file))).Value;

    Lazy<object> Later(string file) => new(() => Open(file));

    object Open(string file)
    {
        if (!Files.Contains(file))
            throw Missing(file, Files);
        var path = Path.Combine(folder, file);
        return Path.GetExtension(file) switch
        {
            ".glb" => ModelFile.Read(path),
            ".png" => Engine.Picture.Of(path),
            ".ogg" => new Recording(path),
            _ => File.ReadAllText(path),
        };
    }

    static FileNotFoundException Missing(string name, IEnumerable<string> known)
    {
        var nearest = known.Where(file => Path.GetExtension(file) == Path.GetExtension(name) || !name.Contains('/'))
            .MinBy(file => Spelling.Difference(Path.GetFileNameWithoutExtension(file), Path.GetFileNameWithoutExtension(name)));
        return new($"\"{name}\" is missing." + (nearest == null ? "" : $" The nearest there is: \"{nearest}\"."));
    }
}

/// <summary>Files on their way into memory, and how far they have come.</summary>
public sealed class Preload
{
    readonly int count;
    readonly Task reading;
    int done;

    internal Preload(string[] files, Action<string> read)
    {
        count = files.Length;
        reading = Task.Run(() => Parallel.ForEach(files, SpareCores.Only, file =>
        {
            try
            {
                read(file);
            }
            catch (Exception)
            {
                // Kept with the file, and thrown at whoever asks for it.
            }
            Interlocked.Increment(ref done);
        }));
    }

    public float Progress => count == 0 ? 1 : (float)Volatile.Read(ref done) / count;
    public bool IsDone => Volatile.Read(ref done) == count;

    public void Wait() => reading.Wait();
}
