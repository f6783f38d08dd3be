using System.Globalization;
using System.Text.RegularExpressions;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The game's texts in the player's language, from the files in assets/texts. Code writes English into labels, and the labels show the
/// translation.
/// A gap such as "{0}" takes a number. If it takes a text, the English cell says so: "{0:text}".
/// If an English word has two meanings, code adds which one it means: "OPEN [for business]". Players never see that part.
/// </summary>
public static partial class Loc
{
    const string PrefKey = "settings_Language";
    const string TakesText = ":text";

    public static readonly string[] Codes = ["en", "tr", "es", "pt", "de", "fr", "it", "nl", "ru", "id", "ar", "th", "ja", "ko", "zh-TW"];
    public static readonly string[] NativeNames =
    [
        "English", "Türkçe", "Español", "Português", "Deutsch", "Français", "Italiano", "Nederlands", "Русский",
        "Bahasa Indonesia", "العربية", "ไทย", "日本語", "한국어", "繁體中文",
    ];

    /// <summary>A text with gaps, such as "LEVEL {0} UNLOCKED!".</summary>
    sealed class Template(string key, string[] pieces, int[] slots, bool[] takesText, bool isSameInEnglish)
    {
        public string Key => key;
        /// <summary>
        /// True if English shows this text exactly as code writes it. Then English needs no search, however often a number changes.
        /// </summary>
        public bool IsSameInEnglish => isSameInEnglish;

        /// <summary>Returns the contents of the gaps in a finished text, or null if the text wasn't made from this template.</summary>
        public string[]? Read(ReadOnlySpan<char> shown)
        {
            if (!shown.StartsWith(pieces[0]) || !shown.EndsWith(pieces[^1]))
                return null;
            var args = new string[slots.Max() + 1];
            Array.Fill(args, "");
            var from = pieces[0].Length;
            for (var i = 0; i < slots.Length; i++)
            {
                var tail = i == slots.Length - 1;
                if (from + 1 > shown.Length - pieces[^1].Length)
                    return null;
                var length = tail ? shown.Length - pieces[^1].Length - from : shown[(from + 1)..].IndexOf(pieces[i + 1]) + 1;
                if (length < 1 || (!takesText[i] && Word.IsMatch(shown.Slice(from, length))))
                    return null;
                args[slots[i]] = shown.Slice(from, length).ToString();
                from += length + pieces[i + 1].Length;
            }
            return args;
        }
    }

    static readonly Dictionary<string, string[]> rows = [];
    /// <summary>Finds the row of a text that is written in capitals, so that such texts don't need a second row.</summary>
    static readonly Dictionary<string, string> capitals = [];
    static readonly List<Template> templates = [];
    static int column;

    /// <summary>Raised when the player chooses another language.</summary>
    public static Signal Changed { get; } = Game.Signal();
    public static string Current => Codes[column];
    public static bool IsEnglish => column == 0;
    public static bool IsArabic => Current == "ar";
    /// <summary>The English text of every row.</summary>
    public static IEnumerable<string> Keys => rows.Keys;
    public static IEnumerable<string> Files => FilesOf(Game.App.Assets);

    [GeneratedRegex(@"\{(\d+)([:,][^}]*)?\}")]
    private static partial Regex Placeholder { get; }
    [GeneratedRegex(@" \[[^\]]+\](?=$| // )")]
    private static partial Regex Meaning { get; }
    /// <summary>Any letter, except for one that shortens a number, as in "1.5K".</summary>
    [GeneratedRegex(@"(?!(?<=\d)[KMG]\b)\p{L}")]
    private static partial Regex Word { get; }

    public static void Init()
    {
        Load(Game.App.Assets);
        var saved = Game.Store.Get(PrefKey, "");
        Select(Codes.Contains(saved) ? saved : FromDevice(Game.App.Languages));
    }

    /// <summary>Loads the texts for an error message if the game can't start. They are in the system's language.</summary>
    public static void InitWithoutGame(Assets assets, string[] deviceLanguages)
    {
        Load(assets);
        column = Array.IndexOf(Codes, FromDevice(deviceLanguages));
    }

    static IEnumerable<string> FilesOf(Assets assets) => assets.FilesIn(["texts"]).Order(StringComparer.Ordinal);

    static void Load(Assets assets)
    {
        rows.Clear();
        capitals.Clear();
        templates.Clear();
        foreach (var file in FilesOf(assets))
        {
            var lines = assets.Text(file).Split('\n', StringSplitOptions.RemoveEmptyEntries);
            foreach (var line in lines.Skip(1).Where(line => line[0] != '#'))
                AddRow(line.TrimEnd('\r').Replace("\\n", "\n").Split('\t'));
        }
        templates.Sort((a, b) => b.Key.Length - a.Key.Length);
    }

    static void AddRow(string[] row)
    {
        var english = row[0].Split(KeyNames.Separator)[0];
        var gaps = Placeholder.Matches(english);
        var key = english.Replace(TakesText + "}", "}");
        row[0] = Meaning.Replace(row[0], "").Replace(TakesText + "}", "}");
        rows[key] = row;
        var pieces = Placeholder.Replace(key, "\0").Split('\0');
        if (gaps.Count == 0)
            capitals.TryAdd(key.ToUpperInvariant(), key);
        else if (pieces.Max(piece => piece.Trim().Length) >= 2) // "{0}m" may be minutes or metres
        {
            int[] slots = [.. gaps.Select(gap => int.Parse(gap.Groups[1].ValueSpan))];
            templates.Add(new(key, pieces, slots, [.. gaps.Select(gap => gap.Groups[2].Value == TakesText)], row[0] == key));
        }
    }

    /// <summary>Returns the first of the system's languages that the game supports.</summary>
    static string FromDevice(string[] languages) => languages
        .Select(language => Array.Find(Codes, code => code.Split('-')[0] == language)).FirstOrDefault(code => code != null, "en")!;

    /// <summary>Changes the language and saves that choice.</summary>
    public static void Set(string code)
    {
        if (code == Current || !Codes.Contains(code))
            return;
        Game.Store.Set(PrefKey, code);
        StationPreferenceBatch.Save();
        Select(code);
        Changed.Raise();
    }

    /// <summary>Changes the language without saving the choice.</summary>
    public static void Select(string code)
    {
        column = Array.IndexOf(Codes, code);
        Fonts.Language = code;
        RefreshLabels();
    }

    /// <summary>Makes every label look up its text again.</summary>
    public static void RefreshLabels() => Label.Translation = Find;

    /// <summary>True if players can read this text in their language: it has a translation, or no Latin letters at all.</summary>
    public static bool Has(string english) =>
        !english.ContainsAnyInRange('A', 'z') || rows.ContainsKey(english) || capitals.ContainsKey(english) ||
        templates.Any(template => template.Read(english)?.All(gap => !Word.IsMatch(gap) || Has(gap)) == true);

    /// <summary>Translates an English text, whether or not its gaps are already filled. Labels do this automatically.</summary>
    public static string T(string english) => Find(english) ?? english;

    /// <summary>
    /// Translates a pattern and fills its gaps. Only patterns with hardly any letters, such as "{0}m", need this: <see cref="T"/> can't
    /// recognise them once they are filled.
    /// </summary>
    public static string F(string english, params object[] args) => args.Length == 0 ? T(english) :
        string.Format(CultureInfo.InvariantCulture, Cell(english) ?? english, [.. args.Select(arg => arg is string word ? T(word) : arg)]);

    /// <summary>Writes a text in capitals by the rules of the language: in Turkish, "i" becomes "İ".</summary>
    public static string Upper(string text) => (Current == "tr" ? text.Replace('i', 'İ').Replace('ı', 'I') : text).ToUpperInvariant();

    static string? Cell(string key) =>
        rows.TryGetValue(key, out var row) && row.Length > column && row[column] != "" ? KeyNames.Fit(row[column]) : null;

    static string? Find(ReadOnlySpan<char> english)
    {
        if (!english.ContainsAnyInRange('A', 'z'))
            return null;
        if (rows.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(english, out var exact, out _))
            return Cell(exact);
        if (!IsEnglish && capitals.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(english, out var key))
            return Cell(key) is { } translation ? Upper(translation) : null;
        foreach (var template in templates)
        {
            if (!(IsEnglish && template.IsSameInEnglish) && template.Read(english) is { } args)
                return F(template.Key, args);
        }
        return null;
    }
}
