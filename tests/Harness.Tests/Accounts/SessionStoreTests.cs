using Application.Accounts;
using Engine;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Harness.Tests.Accounts;

public sealed class SessionStoreTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName, before = Preferences.File;
    private readonly PlayerPrefsAccountSessionStore store = new();
    private readonly AccountSession session = new(PlayerId.Parse("aslan"), "a@b", "access-secret", "refresh-secret");

    public SessionStoreTests() => Preferences.File = Path.Combine(folder, "preferences.json");

    public void Dispose()
    {
        Preferences.File = before;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_session_outlives_the_program_and_its_tokens_are_never_written_in_the_clear()
    {
        store.Save(session);
        Preferences.File = Preferences.File;
        Assert.True(store.TryLoad(out var loaded));
        Assert.Equal(session, loaded);
        Assert.All(Directory.GetFiles(folder), static file => Assert.DoesNotContain("-secret", File.ReadAllText(file)));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(folder, "account.key")));

        store.Clear();
        Preferences.File = Preferences.File;
        Assert.False(store.TryLoad(out _));
        Assert.DoesNotContain("account.", File.ReadAllText(Preferences.File));
    }

    [Fact]
    public void Tokens_that_were_spoilt_swapped_or_taken_to_another_machine_are_none()
    {
        store.Save(session);
        var access = Preferences.GetString("account.accessToken");
        Preferences.SetString("account.accessToken", Preferences.GetString("account.refreshToken"));
        Assert.False(store.TryLoad(out _));
        Preferences.SetString("account.accessToken", "short");
        Assert.False(store.TryLoad(out _));
        Preferences.SetString("account.accessToken", access);
        Assert.True(store.TryLoad(out _));
        File.Delete(Path.Combine(folder, "account.key"));
        Assert.False(store.TryLoad(out _));
    }
}
