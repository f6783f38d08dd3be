#:package Microsoft.CodeAnalysis.CSharp
#:project ../src/engine/Tollaven.Engine.csproj
#:property PublishAot=false
// Lists every place where an area of the game uses an area that is not on a lower floor (see docs/floors.txt).
// Start it with: dotnet run -c Release .ci/floors.cs

using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

const string Plan = "docs/floors.txt", Code = "src/game/";
const string Usings = "System System.IO System.Linq System.Net.Http System.Threading System.Threading.Tasks System.Collections.Generic";

var rooms = new Dictionary<string, (int Floor, string[] Areas)>();
var floor = 0;
foreach (var line in File.ReadLines(Plan))
{
    var areas = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
    if (areas.Length > 0 && !line.StartsWith(' '))
        floor++;
    foreach (var area in areas)
        rooms.Add(area, (floor, areas));
}

var options = new CSharpParseOptions(LanguageVersion.Preview, DocumentationMode.None);
var files = Directory.EnumerateFiles(Code, "*.cs", SearchOption.AllDirectories).Select(file => file.Replace('\\', '/'))
    .Where(file => !file.StartsWith(Code + "bin/", StringComparison.Ordinal) && !file.StartsWith(Code + "obj/", StringComparison.Ordinal));
List<SyntaxTree> trees =
[
    .. files.Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), options, file)),
    CSharpSyntaxTree.ParseText(string.Concat(Usings.Split(' ').Select(name => $"global using {name};")), options),
];
// This program refers to the engine, so it has loaded all libraries that the game needs.
var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
    .Select(file => MetadataReference.CreateFromFile(file));
var game = CSharpCompilation.Create("game", trees, libraries, new(OutputKind.ConsoleApplication, allowUnsafe: true));

// Names can only be resolved if the code compiles. CS9248 is expected: the code for regular expressions is only generated in a real build.
if (game.GetDiagnostics().FirstOrDefault(each => each is { Severity: DiagnosticSeverity.Error, Id: not "CS9248" }) is { } problem)
    throw new(problem.ToString());

var uses = new SortedSet<(string File, int Line, string Name, string Area)>();
foreach (var tree in trees)
{
    if (Area(tree.FilePath) is not { } from)
        continue;
    var meaning = game.GetSemanticModel(tree);
    foreach (var name in tree.GetRoot().DescendantNodes().OfType<SimpleNameSyntax>())
    {
        var info = meaning.GetSymbolInfo(name);
        if ((info.Symbol ?? info.CandidateSymbols.FirstOrDefault())?.OriginalDefinition is not
            { Kind: SymbolKind.NamedType or SymbolKind.Method or SymbolKind.Property or SymbolKind.Field } symbol)
            continue;
        // A partial class with parts in several areas, such as the rows of a table, belongs to the lowest of them.
        var homes = symbol.DeclaringSyntaxReferences.Select(part => Area(part.SyntaxTree.FilePath)).OfType<string>();
        if (homes.MinBy(area => rooms[area].Floor) is { } home && rooms[home] != rooms[from] && rooms[home].Floor >= rooms[from].Floor)
            uses.Add((tree.FilePath, name.GetLocation().GetLineSpan().StartLinePosition.Line + 1, symbol.ToDisplayString(), home));
    }
}
foreach (var (file, line, name, area) in uses)
    Console.WriteLine($"{file}:{line}: {name} belongs to {area}, which is not on a lower floor");
return uses.Count == 0 ? 0 : 1;

// Returns the outermost folder of the path that is an area. Null for files outside all areas, such as Program.cs.
string? Area(string file)
{
    var folders = file.Split('/')[..^1];
    return Array.Find(folders, rooms.ContainsKey) ?? (folders.Length < 3 ? null : throw new($"{Plan} has no floor for {file}."));
}
