using System.Numerics;
using System.Text.RegularExpressions;
using Content.Sounds;
using Engine;
using Engine.Audio;
using Engine.Numerics;
using Roguelike.Abilities;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Network;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Roguelike.Tests.Run;
using Roguelike.World;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Network;

/// <summary>
/// Plays a fight on a host, and repeats it to a guest who stands in the same place. Everything that the host saw and heard, the guest
/// must, too. If a test fails, some effect is shown only where the fight is played; see <see cref="JuiceKit"/>.Everywhere.
/// </summary>
public sealed partial class SharedFightTests : IDisposable
{
    /// <summary>
    /// Effects that each machine has for itself: the name over another hero's head, limbs that fly in random directions, and the
    /// message about a deed.
    /// </summary>
    private static readonly string[] Own = ["call P2", "sound sever", "sound sever-wet", "sound chest-latch", "sound chest-creak"];

    public SharedFightTests()
    {
        DeveloperSettings.Audio.Set("log");
        WorldImpacts.RegisterRelays();
        foreach (var recipe in SoundKit.Recipes) JuiceKit.Clips[recipe.Slot] = [new(recipe.Slot, new float[1000])];
    }

    public void Dispose()
    {
        DeveloperSettings.Audio.Set(null);
        foreach (var recipe in SoundKit.Recipes) JuiceKit.Clips[recipe.Slot] = [];
    }

    public static TheoryData<string> Fights => ["abilities", "brawl", .. UltimateBoss.All.Select(static boss => boss.Id)];

    [Theory]
    [MemberData(nameof(Fights))]
    public void A_guest_sees_and_hears_the_same_fight_as_his_host(string fight)
    {
        List<FarMachine.Heard> tape = [];
        var played = Host(fight, tape);
        var told = Join(tape);
        Assert.True(played.Count > 8, $"only {string.Join(", ", played)}");
        Assert.Empty(played.Except(told).Except(Own));
        // A guest must not be warned twice of one blow either.
        Assert.DoesNotContain(told.Except(played), static noticed => noticed.StartsWith("sign", StringComparison.Ordinal));
    }

    [Fact]
    public void A_guest_is_told_each_time_that_Seskas_knees_are_exposed()
    {
        List<FarMachine.Heard> tape = [];
        using (Valley valley = new())
        {
            Valley.Host();
            using (FarMachine guest = new(tape))
            {
                var she = Raise(UltimateBoss.Seska.Body, guest.Hero.Transform.Position + new Vector3(0, 0, 11)).Get<SeskaMoves>()!;
                for (var parry = 0; parry < 2; parry++)
                {
                    guest.Pass(120);
                    she.Parried();
                }
                guest.Pass(120);
            }
        }
        using Valley seen = new();
        using FarHost host = new();
        var (calls, called) = (0, false);
        host.Tell(tape, () =>
        {
            var before = called;
            called = Find.All<PopupText>().Any(static call => call.Owner.Active && call.Text == "KNEES!");
            if (called && !before) calls++;
        });
        Assert.Equal(2, calls);
    }

    private static HashSet<string> Host(string fight, List<FarMachine.Heard> tape)
    {
        using Valley valley = new();
        Valley.Host();
        Valley.Run.Waves!.Hero = null;
        Valley.Run.Hero!.CommandSource = null;
        // Otherwise the host would show what only this hero's own player is told, and the guest would miss it.
        Valley.Run.Hero.ViewOwnedRemotely = true;
        using Senses senses = new();
        using (FarMachine guest = new(tape))
        {
            guest.Hero.PlayerId = "Borz";
            CoopSeats.Seat(guest.Hero);
            var hero = guest.Hero.Get<PlayerController>()!;
            foreach (var one in Find.All<PlayerController>()) one.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
            if (fight == "abilities") UseAll(hero, Pass);
            else if (fight == "brawl") Brawl(hero, Pass);
            else Fight(UltimateBoss.ById(fight)!, hero, Pass);
            LetArrive(Pass);

            void Pass(float seconds)
            {
                for (var i = 0; i < 60 * seconds; i++)
                {
                    guest.Poll();
                    Game.Step();
                    senses.Look();
                    Thread.Sleep(1);
                }
            }
        }
        return senses.Noticed;
    }

    private static HashSet<string> Join(List<FarMachine.Heard> tape)
    {
        using Valley valley = new();
        using FarHost host = new();
        using Senses senses = new();
        host.Tell(tape, senses.Look);
        return senses.Noticed;
    }

    /// <summary>Uses every ability once, in front of small and large foes.</summary>
    private static void UseAll(PlayerController hero, Action<float> pass)
    {
        foreach (var kind in typeof(ActiveAbility).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(ActiveAbility))))
        {
            var ahead = hero.Transform.Position + 2 * hero.Transform.Forward;
            SceneObject[] foes = [Raise(FighterTemplates.Thrall, ahead), Raise(FighterTemplates.Thrall, ahead + Vector3.UnitX),
                Raise(FighterTemplates.Giant, ahead + 6 * Vector3.UnitZ)];
            pass(.2f);
            var ability = (ActiveAbility)typeof(SceneObject).GetMethod("Add")!.MakeGenericMethod(kind).Invoke(hero.Owner, null)!;
            hero.Run(ability.Execute());
            pass(1.5f);
            LetArrive(pass);
            foreach (var foe in foes)
                if (foe != null) foe.Destroy();
            ability.Destroy();
            pass(.1f);
        }
    }

    /// <summary>Lets all kinds of foes fight a hero who uses all his buttons.</summary>
    private static void Brawl(PlayerController hero, Action<float> pass)
    {
        Buttons buttons = new();
        hero.CommandSource = buttons;
        var (at, column) = (hero.Transform.Position, -4f);
        foreach (var kind in FoeKind.All.Where(static kind => kind != FoeKind.Abrek))
        {
            var foe = Raise(kind.Body, at + new Vector3(column++, 0, kind.IsGiant ? 10 : 6)).Get<Foe>()!;
            foe.Configure(kind.IsGiant ? 1500 : 250, 6, 3.6f);
            if (foe is ThrallWarrior thrall) thrall.SetKind(kind);
            else if (foe is UlmarGiant giant && kind != FoeKind.Giant)
                giant.ApplyAffix(kind == FoeKind.EliteGiant ? UlmarAffix.Hurler : UlmarAffix.Warlord);
        }
        for (var round = 0; round < 10; round++)
        {
            buttons.Press(new() { LightAttack = true });
            pass(.7f);
            buttons.Hold(true);
            buttons.Press(new() { HeavyAttack = true });
            pass(.9f);
            buttons.Hold(false);
            pass(.5f);
            buttons.Guard(true);
            pass(1);
            buttons.Guard(false);
            buttons.Press(new() { Dodge = true });
            pass(.5f);
        }
    }

    /// <summary>Fights a boss for long enough to see all its moves, calm and in rage.</summary>
    private static void Fight(UltimateBoss boss, PlayerController hero, Action<float> pass)
    {
        var giant = Raise(boss.Body, hero.Transform.Position + new Vector3(0, 0, 11)).Get<UlmarGiant>()!;
        // Kinsmen strike the boss as well, who must outlive all moves.
        giant.Configure(5000, 22, 2.4f);
        boss.TransformGiant(giant);
        foreach (var health in new[] { 5000, 3000, 1500 })
        {
            giant.Health!.SetCurrentAndMaxHealth(health, 5000);
            pass(9);
            LetArrive(pass);
            // A parry leaves her open to blows.
            if (giant.Get<SeskaMoves>() is var she && she != null) she.Parried();
        }
        giant.Health!.SetCurrentAndMaxHealth(1, 5000);
        giant.Self!.Receiver.ApplyDamage(new(10, canEvade: false));
        pass(2);
    }

    /// <summary>Pauses the fight until the guest has been told of everything that has begun.</summary>
    private static void LetArrive(Action<float> pass)
    {
        GameTime.Hold(nameof(LetArrive), held: true);
        pass(.5f);
        GameTime.Hold(nameof(LetArrive), held: false);
    }

    private static SceneObject Raise(Template kind, Vector3 at)
    {
        var made = kind.Spawn(at, Rotations.Look(-Vector3.UnitZ));
        RoguelikeNetworkManager.Share(made, kind);
        return made;
    }

    /// <summary>Records what a machine plays and shows: each sound and text once, and every warning on the ground.</summary>
    private sealed partial class Senses : IDisposable
    {
        private readonly Dictionary<DangerMarkerPulse, string> signs = [];

        public Senses()
        {
            // Texts from earlier tests outlast their scene.
            Valley.Pass(70);
            Log.Written += Hear;
        }

        public HashSet<string> Noticed { get; } = [];

        public void Look()
        {
            foreach (var sign in Find.All<DangerMarkerPulse>())
                if (signs.TryAdd(sign, $"sign {sign.Transform.LocalScale.X:0.0} m wide"))
                    Noticed.Add($"{signs[sign]}, number {signs.Values.Count(width => width == signs[sign])}");
            foreach (var call in Find.All<PopupText>())
                if (call.Owner.Active && call.Text.Length > 0) Noticed.Add(Digits().IsMatch(call.Text) ? "a number" : $"call {call.Text}");
            // No sound device plays the sounds to their ends here.
            foreach (var voice in Find.All<AudioSource>()) voice.Stop();
        }

        public void Dispose() => Log.Written -= Hear;

        private void Hear(LogLine line)
        {
            if (!line.Message.StartsWith("[Audio] ", StringComparison.Ordinal)) return;
            var sound = line.Message.Split(' ')[1];
            // Footsteps aren't sent: each machine plays them when it sees a foot come down.
            if (!sound.Contains("step", StringComparison.Ordinal)) Noticed.Add($"sound {sound}");
        }

        [GeneratedRegex(@"^[+-]?\d")]
        private static partial Regex Digits();
    }
}
