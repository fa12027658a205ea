using Application.Accounts.Progress;
using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Tests.Accounts;

public class CloudProgressTests
{
    private static readonly CatalogId Pass = CatalogId.Parse("map.village.Pass");

    private readonly AccountWorld world = new();

    [Theory]
    [InlineData(0, true, false)]
    [InlineData(1, true, true)]
    [InlineData(100, true, true)]
    [InlineData(101, false, false)]
    public void Map_levels_have_bounds(int level, bool completed, bool selected)
    {
        AssertAccepted(completed, "mapCompletedLevels", () => new(0, 0, mapCompletedLevels: [new(Pass, level)]));
        AssertAccepted(selected, "mapSelectedLevels", () => new(0, 0, mapSelectedLevels: [new(Pass, level)]));

        static void AssertAccepted(bool accepted, string name, Func<CloudProgressSnapshot> make)
        {
            if (accepted) make();
            else Assert.Throws<ArgumentException>(name, make);
        }
    }

    [Fact]
    public void Points_are_numbers_and_upgrades_come_once()
    {
        Assert.Throws<ArgumentOutOfRangeException>("metaPoints", () => new CloudProgressSnapshot(double.NaN, -1));
        Assert.Throws<ArgumentOutOfRangeException>("conquestPoints", () => new CloudProgressSnapshot(0, -1));
        Assert.Throws<ArgumentException>("upgrades", () => new CloudProgressSnapshot(0, 0, [new(Pass, 1), new(Pass, 2)]));
        Assert.Throws<ArgumentException>("upgrades", () => new CloudProgressSnapshot(0, 0, [new(default, 1)]));
    }

    [Fact]
    public void Progress_snapshots_are_equal_if_all_their_values_are()
    {
        var claimed = new CloudProgressSnapshot(1, 2, [new(Pass, 1)], " Pass ", campRewardClaims: ["b", "a", " ", "b"]);
        Assert.Equal(["a", "b"], claimed.CampRewardClaims);
        Assert.Equal(claimed, new(1, 2, [new(Pass, 1)], "Pass", campRewardClaims: ["a", "b"]));
        Assert.NotEqual(claimed, new(1, 2, [new(Pass, 2)], "Pass", campRewardClaims: ["a", "b"]));
        Assert.NotEqual(claimed, new(1, 2, [new(Pass, 1)], "Pass", campRewardClaims: ["a"]));

        var (none, empty) = (new CloudProgressSnapshot(1, 2), new CloudProgressSnapshot(1, 2, campRewardClaims: []));
        Assert.Equal(none, empty);
        Assert.Equal((false, true), (none.HasCampRewardClaims, empty.HasCampRewardClaims));
    }

    [Fact]
    public async Task Many_changes_in_a_row_are_saved_once_and_one_made_meanwhile_once_more()
    {
        var delay = new TaskCompletionSource();
        var push = new TaskCompletionSource<CommandResult>();
        using var accounts = world.Service();
        using var saves = new CloudProgressSaveScheduler(accounts.Sync!, accounts, world);
        saves.Schedule();
        Assert.Empty(world.Calls);
        await accounts.SignInAsync("a@b", "secret", default);
        world.Calls.Clear();

        (world.Delay, world.Push) = (_ => delay.Task, () => push.Task);
        for (var i = 0; i < 10; i++) saves.Schedule();
        world.Progress = new(99, 0);
        delay.SetResult();
        Assert.Equal(["wait 5", "pull", "push 99"], world.Calls);
        world.Progress = new(100, 0);
        saves.Schedule();
        world.Push = () => throw new HttpRequestException();
        push.SetResult(CommandResult.Success("Saved."));

        Assert.True(SpinWait.SpinUntil(() => !saves.LastResult.IsSuccess, 5000));
        Assert.Equal(["wait 5", "pull", "push 99", "wait 5", "pull", "push 100"], world.Calls);
        Assert.Equal("Request failed; check your connection and try again.", accounts.Read().Status);
        Assert.True(world.Known!.IsAhead);
    }

    [Theory]
    [InlineData(true, CommandResultCode.Success)]
    [InlineData(false, CommandResultCode.Cancelled)]
    public async Task Progress_is_not_saved_to_the_account_after_signing_out_or_disposal(bool signsOut, CommandResultCode last)
    {
        var delay = new TaskCompletionSource();
        world.Delay = delay.Task.WaitAsync;
        using var accounts = world.Service();
        await accounts.SignInAsync("a@b", "secret", default);
        world.Calls.Clear();
        var saves = new CloudProgressSaveScheduler(accounts.Sync!, accounts, world);
        saves.Schedule();

        if (signsOut) accounts.SignOut();
        else saves.Dispose();
        delay.SetResult();
        saves.Schedule();

        Assert.Equal(["wait 5"], world.Calls);
        Assert.True(SpinWait.SpinUntil(() => saves.LastResult.Code == last, 5000));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_record_that_could_not_be_read_is_never_written_over(bool inMatch)
    {
        var theirs = CloudProgressReadResult.Found(new(700, 9));
        world.Progress = new(0, 0);
        (world.HasActiveMatch, world.Cloud) = (inMatch, inMatch ? theirs : CloudProgressReadResult.Failed("No rows."));
        using var accounts = world.Service();
        using var saves = new CloudProgressSaveScheduler(accounts.Sync!, accounts, world);
        Assert.False((await accounts.SignInAsync("a@b", "secret", default)).IsSuccess);
        saves.Schedule();
        Assert.DoesNotContain(world.Calls, static call => call.StartsWith("push"));

        (world.HasActiveMatch, world.Cloud) = (false, theirs);
        saves.RetryUnsaved();
        Assert.Equal((700, ""), (world.Progress.MetaPoints, accounts.Read().Status));
        Assert.DoesNotContain(world.Calls, static call => call.StartsWith("push"));
    }

    /// <summary>
    /// The cases: the cloud's record is as this device left it (70) or newer (71), and the 5 points since were won here without a
    /// connection or not at all. A wrong choice costs the player that progress.
    /// </summary>
    [Theory]
    [InlineData(70, true, "push 75", 75)]
    [InlineData(70, false, "pull", 75)]
    [InlineData(71, true, "push 76", 76)]
    [InlineData(71, false, "pull", 71)]
    public async Task After_a_restart_no_progress_is_lost(double inCloud, bool hasMoved, string lastCall, double points)
    {
        (world.Stored, world.Cloud) = (AccountWorld.Session("old"), CloudProgressReadResult.Found(new(inCloud, 0)));
        (world.Progress, world.Known) = (new(75, 0), new(world.Stored.Subject, new(70, 0), HasUnsent: hasMoved));
        using var accounts = world.Service();
        Assert.True((await accounts.RestoreAsync(default)).IsSuccess);
        Assert.Equal((lastCall, points), (world.Calls[^1], world.Progress.MetaPoints));
    }

    /// <summary>A phone keeps the game open for days. It once replaced all that was won on the computer meanwhile.</summary>
    [Fact]
    public async Task What_was_won_and_spent_on_two_devices_adds_up()
    {
        var sling = CatalogId.Parse("upgrade.sling");
        world.Progress = new(70, 2, [new(AccountWorld.Armour, 3), new(sling, 0)], "Shatoy");
        using var accounts = world.Service();
        using var saves = new CloudProgressSaveScheduler(accounts.Sync!, accounts, world);
        await accounts.SignInAsync("a@b", "secret", default);

        world.Cloud = CloudProgressReadResult.Found(new(50, 4, [new(AccountWorld.Armour, 5), new(sling, 0)], "Veduchi"));
        world.Progress = new(90, 2, [new(AccountWorld.Armour, 3), new(sling, 1)], "Shatoy");
        saves.Schedule();
        Assert.Equal(new(70, 4, [new(AccountWorld.Armour, 5), new(sling, 1)], "Veduchi"), world.Pushed);
        Assert.Equal(world.Pushed, world.Progress);

        // Both devices have spent the same points.
        world.Cloud = CloudProgressReadResult.Found(new(10, 4));
        world.Progress = new(0, 4);
        saves.Schedule();
        Assert.Equal(0, world.Pushed!.MetaPoints);
    }

    /// <summary>A few points in his account once replaced all that a player had won on his second computer before he signed in there.</summary>
    [Fact]
    public async Task What_was_won_before_the_first_sign_in_is_kept()
    {
        var sling = CatalogId.Parse("upgrade.sling");
        world.Progress = new(3000, 1, [new(AccountWorld.Armour, 4)], "Pass");
        world.Cloud = CloudProgressReadResult.Found(new(50, 4, [new(AccountWorld.Armour, 2), new(sling, 1)], "Shatoy"));
        using var accounts = world.Service();
        await accounts.SignInAsync("a@b", "secret", default);
        Assert.Equal(new(3000, 4, [new(AccountWorld.Armour, 4), new(sling, 1)], "Pass"), world.Progress);
        Assert.Equal(world.Progress, world.Pushed);
    }

    /// <summary>Where two players share a computer, the second one's account would otherwise take over all that the first has won.</summary>
    [Fact]
    public async Task What_another_account_has_won_stays_out_of_this_one()
    {
        (world.Progress, world.Known) = (new(3000, 1), new(PlayerId.Parse("zelim"), new(3000, 1)));
        world.Cloud = CloudProgressReadResult.Found(new(50, 4));
        using var accounts = world.Service();
        await accounts.SignInAsync("a@b", "secret", default);
        Assert.Equal(new(50, 4), world.Progress);
        Assert.Null(world.Pushed);
    }

    [Fact]
    public async Task Progress_that_was_saved_without_an_answer_is_recognised_later()
    {
        using (var accounts = world.Service())
        {
            world.Push = () => throw new HttpRequestException();
            Assert.False((await accounts.SignInAsync("a@b", "secret", default)).IsSuccess);
        }
        (world.Cloud, world.Progress) = (CloudProgressReadResult.Found(world.Pushed!), new(6, 2));
        world.Push = () => Task.FromResult(CommandResult.Success());
        using var next = world.Service();
        Assert.True((await next.RestoreAsync(default)).IsSuccess);
        Assert.Equal("push 6", world.Calls[^1]);
    }

    [Fact]
    public async Task Account_data_of_other_games_is_saved_back_unchanged()
    {
        var sword = CatalogId.Parse("sister.sword");
        world.Cloud = CloudProgressReadResult.Found(
            new(7, 0, [new(sword, 2), new(AccountWorld.Armour, 1)], "Pass", [new(Pass, 4)], [new(Pass, 5)], ["camp"]));
        using var accounts = world.Service();
        using var saves = new CloudProgressSaveScheduler(accounts.Sync!, accounts, world);
        await accounts.SignInAsync("a@b", "secret", default);
        world.Progress = new(8, 1, [new(AccountWorld.Armour, 3)], "Pass");
        saves.Schedule();
        Assert.Equal(
            new(8, 1, [new(sword, 2), new(AccountWorld.Armour, 3)], "Pass", [new(Pass, 4)], [new(Pass, 5)], ["camp"]), world.Pushed);
    }
}
