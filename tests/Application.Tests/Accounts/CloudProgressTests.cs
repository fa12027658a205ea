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
    public void Snapshots_are_equal_when_all_they_keep_is()
    {
        var claimed = new CloudProgressSnapshot(1, 2, [new(Pass, 1)], " Pass ", campRewardClaims: ["b", "a", " ", "b"]);
        Assert.Equal(["a", "b"], claimed.CampRewardClaims);
        Assert.Equal(claimed, new(1, 2, [new(Pass, 1)], "Pass", campRewardClaims: ["a", "b"]));
        Assert.NotEqual(claimed, new(1, 2, [new(Pass, 2)], "Pass", campRewardClaims: ["a", "b"]));

        var (none, empty) = (new CloudProgressSnapshot(1, 2), new CloudProgressSnapshot(1, 2, campRewardClaims: []));
        Assert.Equal(none, empty);
        Assert.Equal((false, true), (none.HasCampRewardClaims, empty.HasCampRewardClaims));
    }

    [Fact]
    public async Task Many_changes_in_a_row_are_saved_once_as_they_stand_at_the_end()
    {
        var delay = new TaskCompletionSource();
        var push = new TaskCompletionSource<CommandResult>();
        (world.Delay, world.Push) = (_ => delay.Task, () => push.Task);
        using var accounts = world.Service(synchronizeProgress: false);
        using var saves = new CloudProgressSaveScheduler(world, accounts, world, world);
        saves.Schedule();
        Assert.Empty(world.Calls);
        await accounts.SignInAsync("a@b", "secret", default);
        world.Calls.Clear();

        for (var i = 0; i < 10; i++) saves.Schedule();
        world.Progress = new(99, 0);
        delay.SetResult();
        saves.Schedule();
        Assert.Equal(["wait 5", "push 99"], world.Calls);

        push.SetResult(CommandResult.Success("Saved."));
        Assert.Equal("Saved.", saves.LastResult.Message);
        saves.Schedule();
        Assert.Equal(["wait 5", "push 99", "wait 5", "push 99"], world.Calls);
    }

    [Theory]
    [InlineData(true, CommandResultCode.Success)]
    [InlineData(false, CommandResultCode.Cancelled)]
    public async Task Nothing_is_saved_after_a_sign_out_or_the_end(bool signsOut, CommandResultCode last)
    {
        var delay = new TaskCompletionSource();
        world.Delay = delay.Task.WaitAsync;
        using var accounts = world.Service(synchronizeProgress: false);
        await accounts.SignInAsync("a@b", "secret", default);
        var saves = new CloudProgressSaveScheduler(world, accounts, world, world);
        saves.Schedule();

        if (signsOut) accounts.SignOut();
        else saves.Dispose();
        delay.SetResult();
        saves.Schedule();

        Assert.DoesNotContain("push 5", world.Calls);
        Assert.Single(world.Calls, "wait 5");
        Assert.True(SpinWait.SpinUntil(() => saves.LastResult.Code == last, 5000));
    }
}
