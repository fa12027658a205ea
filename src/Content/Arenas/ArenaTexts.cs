namespace Content.Arenas;

/// <summary>The drawn maps of the arenas, in the order in which a run plays them.</summary>
public static class ArenaTexts
{
    private static readonly string[] order =
        ["arena_grove", "arena_pillars", "arena_crescent", "arena_embers", "arena_canyon", "arena_henge"];

    public static IReadOnlyList<(string Name, string Text)> All { get; } = [.. order.Select(name => (name, Read(name)))];

    private static string Read(string name)
    {
        using var stream = typeof(ArenaTexts).Assembly.GetManifestResourceStream($"Arenas/{name}.txt")
            ?? throw new FileNotFoundException($"The arena map {name} isn't part of the program.");
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}
