using System.Numerics;
using Engine;
using Engine.Effects;
using Engine.Input;
using Engine.Networking;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Network;

/// <summary>A wave of a shared run, first on the host's machine and then, with what that has sent, on a guest's.</summary>
public sealed class GuestWaveTests : IDisposable
{
    private readonly List<FarMachine.Heard> tape = [];
    private readonly List<string> news = [];
    private CoopBoons.OfferMessage offer;
    private CoopBoons.PickMessage? picked;

    public GuestWaveTests()
    {
        Connection.MessagePassed += Note;
        NewsFeed.Announced += Hear;
    }

    public void Dispose()
    {
        NewsFeed.Announced -= Hear;
        Connection.MessagePassed -= Note;
    }

    [Fact]
    public void A_guest_is_led_through_a_wave_and_gets_the_card_that_he_chooses()
    {
        string[] granted;
        using (Valley valley = new())
        {
            Valley.Host();
            var own = Valley.Run.Hero!;
            own.CommandSource = null;
            own.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
            using (FarMachine guest = new(tape))
            {
                CoopSeats.Seat(guest.Hero);
                var hero = guest.Hero.Get<PlayerController>()!;
                hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
                guest.Until(static () => Find.First<Foe>() != null);
                guest.Until(() =>
                {
                    foreach (var foe in Find.All<Foe>()) foe.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
                    return RewardChest.Waiting != null;
                });
                ArenaMapDirector.MoveBody(hero, RewardChest.Waiting!.Transform.Position, Quaternion.Identity);
                guest.Until(() => offer.Labels is not null);
                Assert.Empty(hero.Stats.Acquired);
                guest.Say(new CoopBoons.PickMessage(offer.ChestNetId, 1));
                guest.Until(() => hero.Stats.Acquired.Count > 0);
                guest.Pass(30);
                granted = [.. hero.Stats.Acquired];
                // The host chooses for himself.
                Assert.Empty(own.Stats.Acquired);
            }
        }
        Assert.Equal([offer.Labels[1]], granted);

        news.Clear();
        using Valley seen = new();
        using FarHost host = new();
        var shown = 0;
        HashSet<SceneObject> glows = [];
        host.Tell(tape, () =>
        {
            shown += IsChoosing() ? 1 : 0;
            // The unsealed hoard glows too, but higher up.
            glows.UnionWith(
                Find.All<ParticleSystem>().Select(static part => part.Transform.Root.Owner)
                    .Where(static root => root.Name.StartsWith("RewardGlow", StringComparison.Ordinal) && root.Transform.Position.Y < .3f));
        });
        Assert.Single(glows);
        Assert.Equal(
            ["wave 1", "Wave 1 cleared!", "The hoard is unsealed!"], news.Where(static line => line.StartsWith("wave", StringComparison.OrdinalIgnoreCase)
                || line.Contains("unsealed", StringComparison.Ordinal)));
        // The page with the cards goes when the host has confirmed the choice.
        Assert.True(shown > 0 && !IsChoosing());
        Assert.Equal(granted, Valley.Run.Hero!.Stats.Acquired);
        Assert.Equal(1, Valley.Run.CurrentWave);

        host.Tell([FarMachine.Heard.Of(offer)], static () => { });
        Valley.Pass(60);
        Assert.True(IsChoosing());
        Valley.Tap(Key.Digit2);
        Assert.Equal(new(offer.ChestNetId, 1), picked);
    }

    private static bool IsChoosing() =>
        Find.First<RoguelikeHUD>()!.CanvasRect.Transform.Descendant("RewardPanel") is var page && page != null && page.Owner.Active;

    private void Note(PassingMessage message)
    {
        if (message.IsIncoming) return;
        if (message.Is(out CoopBoons.OfferMessage offered)) offer = offered;
        if (message.Is(out CoopBoons.PickMessage pick)) picked = pick;
    }

    private void Hear(News told)
    {
        if (told is News.Line line) news.Add(line.Text);
        if (told is News.HostWave wave) news.Add($"wave {wave.Number}");
    }
}
