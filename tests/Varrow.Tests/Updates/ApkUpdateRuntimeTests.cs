using Engine;
using Engine.Graphics;
using Varrow.Interface;
using Varrow.Updates;

namespace Varrow.Tests.Updates;

public sealed class ApkUpdateRuntimeTests : IDisposable
{
    private readonly Platform before = Platform.Current;

    public ApkUpdateRuntimeTests()
    {
        // After a second the updater is told again, and that much time may pass on a busy machine.
        Clock.FixedFrameSeconds = .02f;
        Preferences.Delete(UiLocalization.PreferenceKey);
        UiLocalization.Reset();
    }

    public void Dispose()
    {
        Game.Lasting.First<ApkUpdateRuntime>()?.Owner.DestroyNow();
        (Platform.Current, Screen.HasFocus) = (before, true);
        UiLocalization.Reset();
    }

    [Theory]
    [InlineData("dev.quorl.zevrin", false)]
    [InlineData("com.example.other", true)]
    public void Nothing_is_told_to_an_updater_that_is_off_or_serves_another_game(string package, bool isEnabled)
    {
        var phone = Install(package, isEnabled);
        Game.Step();
        Assert.Empty(phone.Told);
    }

    [Theory]
    [InlineData("dev.quorl.zevrin.orvane", true)]
    [InlineData("dev.quorl.zevrin", false)]
    public void The_updater_hears_of_each_change_at_once(string package, bool countsOwnPages)
    {
        Game.Register("Map", static _ => { });
        Game.Register("Battle", static _ => { });
        Game.Load("Battle");
        Game.Step();
        var phone = Install(package, isEnabled: true);
        ApkUpdateRuntime.SetIdleForGame(true);
        Game.Step();
        Game.Step();
        Screen.HasFocus = false;
        Game.Step();
        ApkUpdateRuntime.SetIdleForGame(false);
        Game.Load("Map");
        Game.Step();
        Game.Step();
        Assert.Equal([(true, countsOwnPages, "ru"), (false, countsOwnPages, "ru"), (false, !countsOwnPages, "ru")], phone.Told);
        Dispose();
        Assert.True(phone.IsDetached);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(true)]
    public void The_game_goes_on_when_the_updater_fails(bool? isEnabled)
    {
        Game.Register("Map", static _ => { });
        Install("dev.quorl.zevrin", isEnabled).FailsToPoll = true;
        Game.Load("Map");
        for (var i = 0; i < 2; i++) Game.Step();
        Assert.Equal("Map", Game.Scene.Name);
        Assert.NotEmpty(NoExceptionsAttribute.Take());
    }

    private static Phone Install(string package, bool? isEnabled)
    {
        Phone phone = new(package, isEnabled);
        Platform.Current = phone;
        ApkUpdateRuntime.Install();
        return phone;
    }

    /// <param name="isEnabled">Null if the phone fails to say.</param>
    private sealed class Phone(string package, bool? isEnabled) : Platform, IPackageUpdater
    {
        public List<(bool HasFocus, bool IsIdle, string Language)> Told { get; } = [];

        public bool IsDetached { get; private set; }

        public override IReadOnlyList<string> Languages => ["ru"];

        public override IPackageUpdater Updater => this;

        public string Package => package;

        public bool IsEnabled => isEnabled ?? throw new InvalidOperationException();

        public bool FailsToPoll { get; set; }

        public void Poll(bool hasFocus, bool isIdle, string language)
        {
            Told.Add((hasFocus, isIdle, language));
            if (FailsToPoll) throw new InvalidOperationException();
        }

        public void Detach() => IsDetached = true;
    }
}
