namespace Roguelike.Network;

/// <content>How a guest's machine follows the host's run: its waves, its ways and its end.</content>
public static partial class CoopFx
{
    /// <summary>Names the hold on a guest's time that lasts as long as the host is paused.</summary>
    internal const string HostPauseKey = "host pause";

    /// <summary>Puts a player who has just joined where the party is.</summary>
    private static void CatchUp(RunMessage sent)
    {
        var arenas = Find.First<ArenaMapDirector>();
        if (!RoguelikeNetworkManager.IsRemoteClient || arenas == null) return;
        var (seed, here) = (sent.Arena.Seed, sent.Arena.Node);
        arenas.BuildFromHost(sent.Arena with { Node = Known(seed, here.Tier, here.Index) });
        // The map and the signs at the gates also show which roads the party has left.
        for (var i = 0; i < sent.Trail.Length; i++)
        {
            var (tier, index) = Known(seed, here.Tier + 1 - sent.Trail.Length + i, sent.Trail[i]);
            RouteTrail.MoveTo(tier, index);
        }
        if (sent.Wave == 0) return;
        RunDifficulty.Current = RunDifficulty.Clamp(sent.Difficulty);
        var game = Find.First<RoguelikeGameController>();
        if (game != null) game.ReturnToRun(sent.Wave);
        CountWave(sent.Wave);
        JuiceKit.PlayHorn();
        JuiceKit.PlayDrums();
        // A sealed hoard means that the wave is still being fought.
        if (WaveManager.IsBossWave(sent.Wave) && Find.First<RewardChest>() is { IsUnsealed: false }) JuiceKit.StartWarBed();
        NewsFeed.Tell(new News.HostWave(sent.Wave));
    }

    private static void BeginWave(int wave, int difficulty)
    {
        RunDifficulty.Current = RunDifficulty.Clamp(difficulty);
        JuiceKit.PlayHorn();
        JuiceKit.PlayDrums();
        if (WaveManager.IsBossWave(wave)) JuiceKit.StartWarBed();
        NewsFeed.Tell(new News.HostWave(wave));
        CountWave(wave);
        var arenas = Find.First<ArenaMapDirector>();
        if (arenas != null) arenas.BuildForWave(wave);
    }

    /// <summary>Notes on a guest's machine which wave has begun.</summary>
    private static void CountWave(int wave)
    {
        GuestRewardLimits.Current?.Begin(wave, Clock.RealNow);
        var game = Find.First<RoguelikeGameController>();
        if (game != null) game.SetNetworkWave(wave);
    }

    private static void EndRun(FxMessage sent)
    {
        if (GuestRewardLimits.Current is null || Find.First<RoguelikeGameController>() is not { } game) return;
        game.SetNetworkWave(sent.Number);
        game.SetNetworkResult(Count(sent.Position.X), Count(sent.Position.Y), Count(sent.Position.Z));
        game.TriggerGameOver();

        static int Count(float number) => (int)Math.Clamp(number, 0, MostDamage);
    }

    private static void OpenExits(FxMessage sent)
    {
        var node = Known(ArenaMapDirector.RunSeed, (int)sent.Position.X, (int)sent.Position.Y);
        var offers = RouteMap.Unpack(sent.Flags);
        if (offers.Length > RouteMap.Exits(ArenaMapDirector.RunSeed, node.Tier, node.Index).Count || !offers.All(Enum.IsDefined))
            throw new WireException($"the ways that were sent don't exist at node {node.Index} of tier {node.Tier}");
        RouteTrail.MoveTo(node.Tier, node.Index);
        var arenas = Find.First<ArenaMapDirector>();
        if (arenas != null) arenas.OpenPassages(offers, sent.Number);
        NewsFeed.Tell("The way is open!", 2.5f);
    }

    private static void FollowParty(FxMessage sent)
    {
        var node = Known(ArenaMapDirector.RunSeed, (int)sent.Position.X, (int)sent.Position.Y);
        var kind = (RouteNode)sent.Flags;
        if (!Enum.IsDefined(kind)) throw new WireException($"there is no {kind} on a map");
        RouteTrail.MoveTo(node.Tier, node.Index, kind);
        var arenas = Find.First<ArenaMapDirector>();
        if (arenas != null) arenas.FollowThrough(node, kind, sent.Number);
        WaveManager.ShowRouteArrival(kind);
    }

    /// <summary>Returns the address of a node. Throws if the map has no such node.</summary>
    private static RouteAddress Known(int seed, int tier, int index) => RouteMap.Has(seed, tier, index)
        ? new(tier, index)
        : throw new WireException($"the map has no node {index} in tier {tier}");

    /// <summary>
    /// Stops time on this machine while the host is paused. Otherwise fires, walls and warnings would run out here, but still be there
    /// for the host when he goes on.
    /// </summary>
    private static void ShowHostPause(bool holds)
    {
        GameTime.Hold(HostPauseKey, holds);
        NewsFeed.Tell(new News.HostPause(holds));
    }
}
