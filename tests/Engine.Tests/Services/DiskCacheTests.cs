using System.Numerics;

namespace Engine.Tests.Services;

public sealed class DiskCacheTests : IDisposable
{
    private static readonly Func<string> Stone = static () => "a stone";

    private readonly Scratch scratch = new();
    private int made;

    public void Dispose() => scratch.Dispose();

    [Theory, InlineData(true), InlineData(false)]
    public void Later_starts_read_what_the_first_one_made(bool compress)
    {
        var make = static () => new Load();
        Get(make, compress);
        var read = Get(make, compress);
        Assert.Equal(1, made);
        Assert.Equivalent(new Load(), read, strict: true);
        Assert.Same(read.Stones[0], read.Stones[2]);
    }

    [Fact]
    public void Things_with_different_parameters_are_never_mixed_up()
    {
        Vector3 red = new(1, 0, 0), green = new(0, 1, 0);
        var first = MakeAll();
        Assert.Equal(first.Length, made);
        Assert.Equal(first, MakeAll());
        Assert.Equal(first.Length, made);
        Assert.Distinct(first);

        string[] MakeAll() =>
        [
            Dyed(red, 1), Dyed(green, 1), Dyed(red, MathF.BitIncrement(1)), Brushed(static dye => $"x {dye.X}"), Brushed(static dye => $"y {dye.Y}"),
            Get(static () => "none"), Sized(new int[2, 3]), Sized(new int[3, 2]),
        ];

        string Dyed(Vector3 dye, float size) => Get(() => $"{dye} {size:r}");

        string Brushed(Func<Vector3, string> brush) => Get(() => brush(Vector3.One));

        string Sized(int[,] map) => Get(() => $"{map.GetLength(0)} rows");
    }

    [Fact]
    public async Task What_the_game_changes_at_once_is_kept_as_it_was_made()
    {
        Func<int[]> make = static () => [1, 2, 3];
        DiskCache cache = new(scratch.Folder);
        ((int[])cache.Find(make, typeof(int[]), make, compress: true))[0] = 9;
        await cache.Writing;
        Assert.Equal([1, 2, 3], Get(make));
        Assert.Equal(0, made);
    }

    [Fact]
    public void Cut_and_spoilt_files_are_replaced()
    {
        Get(Stone);
        var file = Assert.Single(Directory.GetFiles(scratch.Folder));
        var whole = File.ReadAllBytes(file);
        for (var i = 0; i < whole.Length; i += 9)
        {
            byte[] spoilt = [.. whole];
            spoilt[i] ^= 1;
            foreach (var bytes in (byte[][])[whole[..i], spoilt, new byte[i]])
            {
                File.WriteAllBytes(file, bytes);
                made = 0;
                Assert.Equal("a stone", Get(Stone));
                Assert.Equal("a stone", Get(Stone));
                Assert.Equal(1, made);
            }
        }
    }

    [Fact]
    public void Only_what_nobody_has_used_for_weeks_goes()
    {
        string[] stones = ["granite", "slate", "marble"];
        Assert.All(stones, stone => Carve(stone));
        File.WriteAllText(scratch.File("letter.txt"), "not ours");
        foreach (var file in Directory.GetFiles(scratch.Folder)) File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddDays(-60));
        Carve("slate");
        Get(Stone);
        Assert.Equal(2, Directory.GetFiles(scratch.Folder, "*.made").Length);
        Assert.True(File.Exists(scratch.File("letter.txt")));
        Carve("slate");
        Assert.Equal(4, made);

        string Carve(string stone) => Get(() => stone);
    }

    [Fact]
    public void A_full_cache_loses_what_was_used_longest_ago()
    {
        Get(static () => "granite");
        var large = scratch.File("large.made");
        using (var file = File.Create(large)) file.SetLength(500_000_000);
        File.SetLastWriteTimeUtc(large, DateTime.UtcNow.AddDays(-2));
        Get(Stone);
        Assert.False(File.Exists(large));
        Assert.Equal(2, Directory.GetFiles(scratch.Folder).Length);
    }

    [Fact]
    public async Task Without_a_usable_folder_things_are_simply_made()
    {
        File.WriteAllText(scratch.File("taken"), "");
        foreach (var folder in (string[])["taken", "taken/below"])
        {
            DiskCache cache = new(scratch.File(folder));
            Assert.Equal("a stone", cache.Find(Stone, typeof(string), Stone, compress: true));
            // Otherwise it may create its folder while the test deletes its own.
            await cache.Writing;
        }
    }

    /// <summary>Asks for a thing as a new start of the program does, and waits until it is kept.</summary>
    private T Get<T>(Func<T> make, bool compress = true) where T : notnull
    {
        DiskCache cache = new(scratch.Folder);
        var found = cache.Find(make, typeof(T), () =>
        {
            made++;
            return make();
        }, compress);
        cache.Writing.Wait();
        return (T)found;
    }

    /// <summary>One of each form that things can have.</summary>
    private sealed class Load
    {
        private static readonly string[] Kinds = ["rock", "pebble"];

        public int[]?[] Stones { get; } = [[1, 2], null, [3]];

        public Dictionary<string, (float, string?)> Sizes { get; } =
            Kinds.ToDictionary(static kind => kind, static kind => (kind.Length / 3f, (string?)null));

        public IReadOnlyList<DayOfWeek> Days { get; } = new[] { DayOfWeek.Friday, DayOfWeek.Monday };

        public IReadOnlyDictionary<char, List<Vector3>> Places { get; } = new Dictionary<char, List<Vector3>> { ['Ж'] = [new(1, -0f, float.NaN)] };

        public Load() => Stones[2] = Stones[0];
    }
}
