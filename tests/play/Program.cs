using Tollaven;
using Tollaven.Play;

switch (args)
{
    case ["--measure", var folder]:
        new Measure(Console.Out).WithoutWindow(folder);
        return 0;
    case ["--measure", var folder, var walk]:
        return new Measure(Console.Out).InWindow(folder, walk) ? 0 : 1;
}
if (args is not [var file] || file is "--help" or "-h")
{
    Console.WriteLine(Script.Help);
    Console.WriteLine($"\nNames for print and expect: {string.Join(' ', Facts.Names)}");
    var known = Startup.DebugOptions.Where(option => option.Run != null || option.Set != null).Select(option => option.Name);
    Console.WriteLine($"\nNames for debug: {string.Join(' ', known)}");
    return args.Length == 1 ? 0 : 2;
}
if (file != "-" && !File.Exists(file))
{
    Console.WriteLine($"There is no script {file}.");
    return 2;
}
using var script = new Script(Console.Out);
return script.Play(file == "-" ? Lines() : File.ReadLines(file)) ? 0 : 1;

static IEnumerable<string> Lines()
{
    while (Console.ReadLine() is { } line)
        yield return line;
}
