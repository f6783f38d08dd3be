using System.Collections.Concurrent;

namespace Tollaven.Engine;

/// <summary>The game's models, pictures, sounds and texts. Each file is read once, on any thread. After that, it is shared.</summary>
public sealed class Assets
{
    readonly string folder;
    readonly ConcurrentDictionary<string, Lazy<object>> read = new();

    public Assets(string folder)
    {
        this.folder = folder;
        // Names are looked up in this list, so that upper and lower case matter on every system.
        Files = Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/')).ToHashSet()
            : [];
    }

    /// <summary>The assets that come with the program. Shared, because tests run several games in one process.</summary>
    public static Assets Shipped { get; } = new(Path.Combine(AppContext.BaseDirectory, "assets"));

    /// <summary>Paths such as "models/pump.glb".</summary>
    public IReadOnlySet<string> Files { get; }

    /// <summary>The files in these folders, such as "models/casino", without their subfolders.</summary>
    public IEnumerable<string> FilesIn(string[] folders) =>
        Files.Where(file => folders.Contains(file[..Math.Max(file.LastIndexOf('/'), 0)]));

    /// <summary>The models among these files. Each is read when the caller gets to it.</summary>
    public IEnumerable<Model> ModelsOf(IEnumerable<string> files) =>
        files.Where(file => file.EndsWith(".glb", StringComparison.Ordinal)).Select(Read<Model>);

    public Model Model(string name) => Read<Model>($"models/{name}.glb");
    public Recording Recording(string name) => Read<Recording>($"sounds/{name}.ogg");
    /// <summary>"icons/Plus" is pictures/icons/Plus.png.</summary>
    public Picture Picture(string path) => Read<Picture>($"pictures/{path}.png");
    /// <summary>Null if there is no such picture.</summary>
    public Picture? TryPicture(string path) => Files.Contains($"pictures/{path}.png") ? Picture(path) : null;
    /// <summary>Reads a text file by its full path, such as "station/scenery.json".</summary>
    public string Text(string path) => Read<string>(path);

    /// <summary>The path to a font, such as "Rubik_700Bold". Fonts are third-party files in a folder next to the assets.</summary>
    public static string Font(string name)
    {
        var fonts = Path.Combine(AppContext.BaseDirectory, "fonts");
        var file = Path.Combine(fonts, name + ".ttf");
        return File.Exists(file) ? file : throw Missing(name, Directory.Exists(fonts) ? Directory.GetFiles(fonts, "*.ttf") : []);
    }

    /// <summary>Begins to read files on other threads. If one is damaged, the error is only thrown when that file is used.</summary>
    public Preload Preload(IEnumerable<string> files) => new(files.ToArray(), file =>
    {
        if (Read<object>(file) is Picture picture && PicturePrint.WindowLines > 0)
            picture.Print().Wait();
    });

    /// <summary>
    /// Reads a model on another thread and makes its coarser versions there. Code that needs the model earlier has to wait.
    /// </summary>
    public void Prepare(string model) => Task.Run(() => Engine.Model.Simplify([Model(model)]));

    public bool IsInMemory(string file) => read.ContainsKey(file);

    /// <summary>Removes files from memory that are no longer shown. They are read again when they are needed.</summary>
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

/// <summary>Files that are being read into memory.</summary>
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
                // Lazy keeps the exception and throws it again when the file is used.
            }
            Interlocked.Increment(ref done);
        }));
    }

    public float Progress => count == 0 ? 1 : (float)Volatile.Read(ref done) / count;
    public bool IsDone => Volatile.Read(ref done) == count;

    public void Wait() => reading.Wait();
}
