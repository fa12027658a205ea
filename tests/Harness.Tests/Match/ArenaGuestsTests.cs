using Battlefield.Network;
using Battlefield.Scenes;
using Engine;
using Harness.Match.Proofs;
using Harness.Replay;
using Harness.Tests.Probes;

namespace Harness.Tests.Match;

public sealed class ArenaGuestsTests : IDisposable
{
    private readonly ProbeStage bench = new("--varrow-pvp-peers=3");

    public void Dispose()
    {
        Find.First<ArenaGuests>()!.Owner.Destroy();
        MatchRole.Current = null;
        Game.Load("Bench");
        Game.Step();
        bench.Dispose();
    }

    [Fact]
    public void An_arena_filled_by_guests_waits_for_one_who_is_disconnected()
    {
        BattleScenes.Register();
        ChallengeDiscovery.UsualPort = FreePort.Next();
        MatchRole.Current = new(null, FreePort.Next());
        Game.Load("PvPCrossroads");
        ArenaGuests.TryLaunch();
        for (var frame = 0; frame < 6000 && PvPFourSlotGameplayProbe.Read() is not { ResumedAfterReconnect: true }; frame++)
        {
            Game.Step();
            if (MatchLobby.Instance.ReadBotLobby().CanStart) MatchLobby.Instance.StartBotMatch();
            Thread.Sleep(1);
        }
        var match = PvPFourSlotGameplayProbe.Read()!;
        Assert.Equal((3, true, 0f, ""), (match.AdmittedPeers, match.PausedObserved, match.PausedSimulationSeconds, match.Error));
    }
}
