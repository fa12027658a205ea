using Battlefield.Accounts;
using Battlefield.Match;
using Battlefield.Network;
using Battlefield.Scenes;
using Engine;
using Harness.Accounts;
using Harness.Match.Proofs;
using Harness.Tests.Probes;
using Varrow.Accounts;
using Varrow.EngineRuntime;

namespace Harness.Tests.Match;

/// <summary>A trusted server with two matches, which has been running for long when its players come.</summary>
public sealed class RankedServerTests : IDisposable
{
    private readonly StandInService service = new();
    private readonly ProbeStage bench = new();
    private readonly List<ProbePeer> players = [];
    private readonly MatchServer server;

    public RankedServerTests()
    {
        bench.SetVariable(SupabaseConfig.UrlVariable, service.Url);
        bench.SetVariable(SupabaseConfig.KeyVariable, StandInService.Key);
        bench.SetVariable(RankedMatchReporter.KeyVariable, StandInService.ServerKey);
        (var frame, Clock.FixedFrameSeconds) = (Clock.FixedFrameSeconds, 100);
        Game.Step();
        Clock.FixedFrameSeconds = frame;
        BattleScenes.Register();
        server = Game.Lasting.Add("Matches").Add<MatchServer>();
        server.Options = new(FreePort.Next(), FreePort.Next(), 2, null, "");
        Until(() => server.Matches.Count() == 2);
    }

    public void Dispose()
    {
        foreach (var player in players) player.Dispose();
        foreach (var match in server.Matches) Game.Unload(match.Owner.Scene);
        server.Owner.Destroy();
        Game.Step();
        foreach (var name in new[] { SupabaseConfig.UrlVariable, SupabaseConfig.KeyVariable, RankedMatchReporter.KeyVariable })
            bench.SetVariable(name, null);
        bench.Dispose();
        service.Dispose();
    }

    [Fact]
    public void A_late_account_counts_only_early_in_a_match()
    {
        var (old, young) = (server.MatchAt(0)!, server.MatchAt(1)!);
        var late = Fill(old);
        SceneSimulation.Find(old)!.SetScale(30);
        Until(() => old.Owner.Scene.First<ArenaMatch>()!.DayNight.Cycle.Read().ElapsedSeconds > 90);
        late.SendTicket($"{new Guid(1, 0, 0, new byte[8])}");
        Fill(young).SendTicket($"{new Guid(2, 0, 0, new byte[8])}");
        Until(() => service.Requests.Count > 0);
        Assert.Contains($"{new Guid(2, 0, 0, new byte[8])}", Assert.Single(service.Requests).Body);
    }

    /// <summary>Lets two players join a match, which then begins. Returns the second one.</summary>
    private ProbePeer Fill(HostedMatch match)
    {
        foreach (var title in new[] { "Duel", null })
        {
            players.Add(new(server.Port, match.MakeOffer()!, title));
            Until(() => players[^1].HasVillage);
        }
        return players[^1];
    }

    private void Until(Func<bool> done)
    {
        for (var frame = 0; frame < 20_000 && !done(); frame++)
        {
            Game.Step();
            foreach (var player in players) player.Update();
            Thread.Sleep(1);
        }
        Assert.True(done());
    }
}
