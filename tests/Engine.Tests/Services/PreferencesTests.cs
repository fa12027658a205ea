namespace Engine.Tests.Services;

public sealed class PreferencesTests : IDisposable
{
    private readonly string before = Preferences.File;
    private readonly Scratch scratch = new();

    public PreferencesTests() => Preferences.File = Store;

    private string Store => scratch.File("deep/preferences.json");

    public void Dispose()
    {
        Preferences.File = before;
        scratch.Dispose();
    }

    [Fact]
    public void Saved_values_are_there_at_the_next_start_and_unsaved_ones_are_not()
    {
        Preferences.SetInt("run.count", -12);
        Preferences.SetFloat("look", .1f);
        Preferences.SetString("song", "Илли \"о башне\"\n");
        Preferences.SetString("gone", "x");
        Preferences.Delete("gone");
        Preferences.Save();
        Preferences.SetInt("run.count", 99);

        Preferences.File = Store;
        Assert.Equal(-12, Preferences.GetInt("run.count"));
        Assert.Equal(.1f, Preferences.GetFloat("look"));
        Assert.Equal("Илли \"о башне\"\n", Preferences.GetString("song"));
        Assert.False(Preferences.Has("gone"));
        Assert.Equal(7, Preferences.GetInt("song", 7));
        Assert.Equal("none", Preferences.GetString("absent", "none"));
    }

    [Fact]
    public void Saving_keeps_what_another_process_saved_meanwhile()
    {
        Preferences.SetInt("mine", 1);
        Preferences.SetInt("shared", 1);
        Preferences.SetInt("unwanted", 1);
        Preferences.Save();
        File.WriteAllText(Store, """{"mine":"1","shared":"2","theirs":"3","unwanted":"4","void":null}""");
        Preferences.SetInt("mine", 5);
        Preferences.Delete("unwanted");
        Preferences.Save();
        Assert.Equal((5, 2, 3), (Preferences.GetInt("mine"), Preferences.GetInt("shared"), Preferences.GetInt("theirs")));
        Assert.False(Preferences.Has("unwanted"));
        Assert.Equal("", Preferences.GetString("void"));
    }

    [Fact]
    public void Broken_files_are_kept_aside_before_fresh_values_replace_them()
    {
        string[] broken = ["{\"stones\":\"40", "{\"stones\":\"41"];
        Directory.CreateDirectory(Path.GetDirectoryName(Store)!);
        foreach (var text in broken)
        {
            File.WriteAllText(Store, text);
            File.SetLastWriteTimeUtc(Store, new(2026, 1, 1));
            Preferences.SetInt("fresh", 1);
            Preferences.Save();
        }
        Assert.Equal(broken, Directory.GetFiles(Path.GetDirectoryName(Store)!, "*.unreadable").Select(File.ReadAllText).Order());
        Assert.True(Preferences.WasKeptAside);
        Preferences.File = Store;
        Assert.Equal((1, false), (Preferences.GetInt("fresh"), Preferences.WasKeptAside));
    }

    /// <summary>Cleaning programs delete whole folders, and others empty a file before they write it.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("{\"stones\":\"4")]
    public void Values_return_with_the_next_save_if_the_file_was_deleted_or_spoilt_meanwhile(string? left)
    {
        Preferences.SetInt("stones", 40);
        Preferences.Save();
        Directory.Delete(Path.GetDirectoryName(Store)!, recursive: true);
        if (left is not null)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Store)!);
            File.WriteAllText(Store, left);
        }
        Preferences.Refresh();
        Preferences.SetInt("glory", 2);
        Preferences.Save();
        Assert.False(Preferences.WasKeptAside);
        Preferences.File = Store;
        Assert.Equal((40, 2), (Preferences.GetInt("stones"), Preferences.GetInt("glory")));
    }

    [Fact]
    public void Players_who_may_not_write_learn_it_before_the_first_save()
    {
        // Stands for a file that belongs to somebody else, which the tests of an administrator could open.
        var forbidden = Directory.CreateDirectory(Store + ".lock");
        Assert.False(Preferences.CanSave);
        forbidden.Delete();
        Preferences.SetInt("stones", 40);
        Preferences.Save();
        Assert.True(Preferences.CanSave);
    }

    [Fact]
    public void Preferences_that_could_not_be_saved_are_saved_the_next_time()
    {
        Directory.CreateDirectory(Store);
        Preferences.SetInt("stones", 40);
        Preferences.Save();
        Assert.False(Preferences.Save(Earn));
        Directory.Delete(Store);
        Assert.True(Preferences.Save(Earn));
        Preferences.File = Store;
        Assert.Equal((40, 1), (Preferences.GetInt("stones"), Preferences.GetInt("glory")));

        static void Earn() => Preferences.SetInt("glory", Preferences.GetInt("glory") + 1);
    }

    /// <summary>A player may make room on his full disk and then only choose a language.</summary>
    [Fact]
    public void What_was_computed_but_could_not_be_saved_is_saved_with_the_next_small_value()
    {
        var earned = 1;
        Directory.CreateDirectory(Store);
        Earn();
        Preferences.SetInt("small", 1);
        Preferences.Save();
        Assert.False(Preferences.CanSave);
        Directory.Delete(Store);
        // Another process has saved meanwhile.
        File.WriteAllText(Store, """{"glory":"5"}""");
        Preferences.Save();
        Assert.True(Preferences.CanSave);
        Preferences.File = Store;
        Assert.Equal((1, 6), (Preferences.GetInt("small"), Preferences.GetInt("glory")));

        void Earn()
        {
            if (Preferences.Save(() => Preferences.SetInt("glory", Preferences.GetInt("glory") + earned), Earn)) earned = 0;
        }
    }

    /// <summary>Players link the file, or its folder, into one that another computer shares. There is nothing at first.</summary>
    [Theory]
    [InlineData("shared/file", "deep/preferences.json>{0}/shared/file")]
    [InlineData("shared/file", "deep/preferences.json>../shared/file")]
    [InlineData("shared/file", "deep/preferences.json>../shared/link", "shared/link>file")]
    [InlineData("shared/preferences.json", "deep>shared")]
    [InlineData("shared/far/file", "deep>shared/near", "shared/near/preferences.json>../far/file")]
    public void A_linked_file_is_replaced_where_it_lies(string place, params string[] links)
    {
        if (OperatingSystem.IsWindows()) return;
        foreach (var folder in (ReadOnlySpan<string>)["shared/near", "shared/far"]) Directory.CreateDirectory(scratch.File(folder));
        foreach (var link in links)
        {
            var (from, to) = (scratch.File(link.Split('>')[0]), string.Format(link.Split('>')[1], scratch.File("")));
            Directory.CreateDirectory(Path.GetDirectoryName(from)!);
            File.CreateSymbolicLink(from, to);
        }
        for (var stones = 1; stones <= 2; stones++)
        {
            Preferences.SetInt("stones", stones);
            Preferences.Save();
            Preferences.File = Store;
            Assert.Equal(stones, Preferences.GetInt("stones"));
            Assert.Null(new FileInfo(scratch.File(place)).LinkTarget);
            Assert.Contains($"\"{stones}\"", File.ReadAllText(scratch.File(place)));
        }
    }
}
