using System.Numerics;
using Engine;
using Engine.Audio;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>Thralls of special kinds, and kinsmen who fight them.</summary>
public sealed class ThrallTests : IDisposable
{
    private readonly Field field = new();

    public ThrallTests() => field.Hero.Health!.SetCurrentAndMaxHealth(1e5f, 1e5f);

    public void Dispose()
    {
        WaveManager.Tune.Remove("kinTank");
        field.Dispose();
    }

    [Theory]
    [InlineData(10, "pain")]
    [InlineData(90, "death")]
    public void A_struck_thrall_cries_out_once(float damage, string cry)
    {
        new SceneObject("Kit").Add<JuiceKit>();
        var thrall = field.Dummy(new(0, 0, 3), 50);
        // Other tests may have loaded the sounds of the game, which are then heard as well.
        var usual = (JuiceKit.Clips["thrallPainClips"], JuiceKit.Clips["thrallDeathClips"]);
        JuiceKit.Clips["thrallPainClips"] = [new("pain", new float[SoundClip.Rate])];
        JuiceKit.Clips["thrallDeathClips"] = [new("death", new float[SoundClip.Rate])];
        thrall.Get<DamageReceiverComponent>()!.ApplyDamage(new(damage));
        var cries = Engine.Find.All<AudioSource>().Where(static voice => voice.IsPlaying && voice.Clip!.Name is "pain" or "death");
        var heard = cries.Select(static voice => voice.Clip!.Name).ToArray();
        (JuiceKit.Clips["thrallPainClips"], JuiceKit.Clips["thrallDeathClips"]) = usual;
        Assert.Equal([cry], heard);
    }

    /// <summary>If this fails, a crowd that has come past stones runs in a line and never gets behind the hero.</summary>
    [Fact]
    public void A_crowd_fans_out_again_between_stones()
    {
        foreach (var z in (float[])[6, 9, 12, 15])
            for (var x = -12f; x <= 12; x += 4)
            {
                var stone = new SceneObject("Stone").Add<CapsuleCollider>();
                (stone.Radius, stone.Height, stone.Transform.Position) = (.8f, 3, field.Home + new Vector3(x + z % 2 * 2, 0, z));
            }
        var crowd = Enumerable.Range(0, 16).Select(place => field.Dummy(new(place % 4 * 2 - 3, 0, 19 + place / 4 * 2), 1000)).ToArray();
        foreach (var thrall in crowd) thrall.Enabled = true;
        field.Pass(6);
        Assert.InRange(crowd.Average(thrall => MathF.Abs(thrall.Transform.Position.X - field.Home.X)), 2.5f, 9);
    }

    /// <summary>He charges from much farther away than he could usually strike.</summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(18, true)]
    [InlineData(30, false)]
    public void A_blood_sworn_thrall_charges_at_the_hero_who_kills_one_of_his_own(float distance, bool avenges)
    {
        var victim = field.Dummy(new(0, 0, 1.8f), 1);
        var sworn = field.Dummy(new(0, 0, distance), 1e4f);
        sworn.SetKind(FoeKind.BloodSworn);
        sworn.Enabled = true;
        MeleeStrike.Land(field.Hero.Targetable, victim.Self!, field.Home, Vector3.UnitZ, new(100));
        field.Pass(.2f);
        Assert.Equal(avenges, sworn.IsWindingUp);
        var (health, runs) = (field.Hero.Health!.CurrentHealth, false);
        field.Await(() =>
        {
            runs |= sworn.Rig!.Cadence > 0;
            return !sworn.IsWindingUp;
        }, 3);
        Assert.True(runs || distance < 10, "he slides over the ground");
        field.Pass(.1f);
        Assert.Equal(avenges, field.Hero.Health.CurrentHealth < health);
        Assert.Equal(avenges, Ground.Distance(sworn.Transform.Position, field.Hero.Transform.Position) < 4);
    }

    /// <summary>Players learn to wait behind their guard until he is tired, when each of their blows hurts him more.</summary>
    [Fact]
    public void A_blood_sworn_thrall_strikes_five_times_in_a_row_and_is_then_exhausted()
    {
        var sworn = field.Dummy(new(0, 0, 1.7f), 1e5f);
        sworn.SetKind(FoeKind.BloodSworn);
        sworn.Enabled = true;
        List<(float Taken, bool Strikes)> wounds = [];
        field.Hero.Events.Wounded += _ => wounds.Add((Taken(), sworn.IsWindingUp));
        field.Await(() => wounds.Count == 5);
        Assert.All(wounds, static wound => Assert.Equal((.5f, false), wound));
        field.Pass(.3f);
        Assert.Equal(1.75f, Taken());
        field.Pass(1.6f);
        Assert.Equal((5, 1), (wounds.Count, Taken()));

        float Taken() => sworn.MitigateFrom(field.Home, null, new(10));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pyromaniacs_blade_sets_a_hero_on_fire_unless_he_guards(bool guards)
    {
        var thrall = field.Dummy(new(0, 0, 1.7f), 1000);
        thrall.SetKind(FoeKind.Pyromaniac);
        thrall.Enabled = true;
        field.Buttons.Guard(guards);
        field.Await(() => thrall.IsWindingUp);
        field.Await(() => !thrall.IsWindingUp);
        field.Pass(.1f);
        Assert.Equal(!guards, Burning.PerSecondOn(field.Hero.Owner) > 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_chained_thralls_hook_drags_a_hero_to_him_unless_he_guards(bool guards)
    {
        field.Giant(new(0, 0, 40)).Enabled = false;
        var thrall = field.Dummy(new(0, 0, 7), 1000);
        thrall.SetKind(FoeKind.ChainBound);
        thrall.Enabled = true;
        field.Await(() =>
        {
            // He would walk up to the hero in the meantime.
            if (!thrall.IsWindingUp) thrall.Transform.Position = field.Home + 7 * Vector3.UnitZ;
            return thrall.IsWindingUp;
        });
        field.Buttons.Guard(guards);
        field.Pass(1.6f);
        Assert.InRange(Ground.Distance(field.Home, field.Hero.Transform.Position), guards ? 0 : 3.5f, guards ? 1 : 6.5f);
        Assert.Equal(!guards, field.Hero.Health!.CurrentHealth < 1e5f);
    }

    [Theory]
    [InlineData(4, 1)]
    [InlineData(30, -1)]
    public void A_slinger_keeps_the_distance_from_which_he_throws(float distance, int goes)
    {
        var slinger = FighterTemplates.Slinger.Spawn(field.Home + distance * Vector3.UnitZ, Quaternion.Identity).Get<ThrallWarrior>()!;
        slinger.Configure(100, 8, 3.2f);
        field.Pass(1.5f);
        Assert.True((Ground.Distance(slinger.Transform.Position, field.Hero.Transform.Position) - distance) * goes > .5f);
        var health = field.Hero.Health!.CurrentHealth;
        field.Await(() => field.Hero.Health.CurrentHealth < health, 20);
    }

    /// <summary>When an abrek slew one of them from his smoke, all around bent by 18 degrees from one picture to the next.</summary>
    [Fact]
    public void A_frightened_thrall_bows_and_rises_without_a_jerk()
    {
        var thrall = field.Dummy(new(0, 0, 6), 100);
        thrall.Enabled = true;
        thrall.Pacify(1);
        var (figure, deepest) = (thrall.Transform.Child("Visual")!, 0f);
        for (var i = 0; i < 150; i++)
        {
            var before = figure.Up;
            field.Pass(.01f);
            Assert.InRange(Angles.Between(before, figure.Up), 0, 5);
            deepest = MathF.Max(deepest, Angles.Between(figure.Up, Vector3.UnitY));
        }
        Assert.InRange(deepest, 17, 19);
        Assert.InRange(Angles.Between(figure.Up, Vector3.UnitY), 0, .1f);
    }

    [Fact]
    public void A_kinsman_who_sees_blows_coming_is_wounded_less()
    {
        var unguarded = Lost(guards: false);
        Assert.True(unguarded > 0 && Lost(guards: true) < unguarded / 2);

        float Lost(bool guards)
        {
            WaveManager.Tune["kinTank"] = guards ? 1 : 0;
            var kinsman = FighterTemplates.Kinsman.Spawn(field.Home + new Vector3(15, 0, 0), Quaternion.Identity).Get<AllyFollower>()!;
            kinsman.Initialize(field.Hero, new(15, 0, 0), 0);
            var thrall = FighterTemplates.Thrall.Spawn(field.Home + new Vector3(15, 0, 2), Quaternion.Identity).Get<ThrallWarrior>()!;
            thrall.Configure(1e5f, 12, 3.6f);
            field.Pass(.1f);
            var health = kinsman.Get<HealthComponent>()!;
            health.SetCurrentAndMaxHealth(1e4f, 1e4f);
            field.Pass(30);
            var lost = 1e4f - health.CurrentHealth;
            Assert.True(thrall.Health!.CurrentHealth < 1e5f);
            foreach (var one in (Engine.Component[])[kinsman, thrall]) one.Owner.DestroyNow();
            return lost;
        }
    }
}
