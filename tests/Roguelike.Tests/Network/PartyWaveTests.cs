using Engine.Networking;
using Roguelike.Foes;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Tests.Run;

namespace Roguelike.Tests.Network;

public sealed class PartyWaveTests
{
    /// <summary>He adds them to those whom he sees: told too late, he read 40 where his host had 29.</summary>
    [Fact]
    public void A_guest_hears_with_each_foe_how_many_are_still_to_come()
    {
        using Valley valley = new();
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        Valley.Run.StartCoop(host: true, "");
        var told = -1;
        Connection.Passed += Note;
        try
        {
            using FarMachine guest = new();
            var waves = Valley.Run.Waves!;
            guest.Until(static () => SceneQuery.All<ThrallWarrior>().Length > 0);
            // Now and then a first wave is so small that all of it stands at once.
            Assert.Equal(waves.PendingCount, told);
        }
        finally
        {
            Connection.Passed -= Note;
            RoguelikeNetworkManager.StopSession();
        }

        void Note(PassingMessage message)
        {
            if (message.Is(out CoopFx.FxMessage sent) && sent.Kind == CoopFx.Kind.Reinforcements) told = sent.Number;
        }
    }
}
