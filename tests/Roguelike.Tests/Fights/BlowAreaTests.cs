using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>Where the blows of foes land. Players learn to step out of them in the last moment.</summary>
public sealed class BlowAreaTests : IDisposable
{
    /// <summary>Seconds before a blow lands at which the hero is put to the place that is tried.</summary>
    private const float JustBefore = .05f;

    private readonly Field field = Open();

    public void Dispose() => field.Dispose();

    /// <param name="degrees">Where the hero is when the blow lands, seen from the foe: 0 is straight ahead.</param>
    [Theory]
    [InlineData("thrall's cut", 0, 1.6f, true)]
    [InlineData("thrall's cut", 0, 3.5f, false)]
    [InlineData("thrall's cut", 120, 1.6f, false)]
    [InlineData("giant's slam", 0, 3, true)]
    [InlineData("giant's slam", 40, 2.5f, true)]
    [InlineData("giant's slam", 0, 5.5f, false)]
    [InlineData("giant's slam", 100, 2.5f, false)]
    [InlineData("giant's slam", 180, 2.5f, false)]
    [InlineData("sweep", 60, 4.5f, true)]
    [InlineData("sweep", 120, 4, false)]
    [InlineData("sweep", 0, 7.5f, false)]
    [InlineData("spin", 180, 5, true)]
    [InlineData("spin", 0, 8, false)]
    [InlineData("thrust", 0, 8, true)]
    [InlineData("thrust", 45, 6, false)]
    [InlineData("thrust", 180, 4, false)]
    [InlineData("leap", 0, 9, true)]
    [InlineData("leap", 180, 3, false)]
    [InlineData("forge", 180, 6, true)]
    [InlineData("forge", 0, 9, false)]
    [InlineData("smith's breath", 0, 7, true)]
    [InlineData("smith's breath", 0, 11, false)]
    [InlineData("smith's breath", 130, 5, false)]
    [InlineData("bite", 0, 5, true)]
    [InlineData("bite", 180, 5, false)]
    [InlineData("flame", 0, 6, true)]
    [InlineData("flame", 90, 6, false)]
    [InlineData("hook", 0, 7, true)]
    [InlineData("hook", 40, 7, false)]
    public void A_blow_hurts_only_who_stands_where_it_lands(string blow, float degrees, float distance, bool hurts)
    {
        var (foe, lands) = Begin(blow);
        var (from, ahead) = (foe.Position, Ground.Yaw(foe.Forward));
        field.Await(() =>
        {
            if (blow is not ("thrust" or "leap" or "flame")) (from, ahead) = (foe.Position, Ground.Yaw(foe.Forward));
            return lands();
        }, 30);
        var before = field.Hero.Health!.CurrentHealth;
        field.Hero.Transform.Position = Ground.Flat(from) + distance * Ground.Toward(ahead + degrees);
        field.Pass(.5f);
        Assert.Equal(hurts, field.Hero.Health.CurrentHealth < before);
    }

    private static Field Open()
    {
        Field field = new();
        field.Hero.Health!.SetCurrentAndMaxHealth(1e5f, 1e5f);
        field.Hero.Get<KnockbackReceiver>()!.Enabled = false;
        return field;
    }

    /// <summary>Lets a foe begin a blow at the hero. Returns him, and whether the blow is about to land.</summary>
    private (Transform Foe, Func<bool> Lands) Begin(string blow)
    {
        switch (blow)
        {
            case "thrall's cut" or "hook":
                var thrall = field.Dummy(new(0, 0, blow == "hook" ? 7 : 1.7f), 1000);
                if (blow == "hook")
                {
                    field.Giant(new(0, 0, 30)).Enabled = false;
                    thrall.SetKind(FoeKind.ChainBound);
                }
                thrall.Enabled = true;
                return (thrall.Transform, () =>
                {
                    // He throws his hook only from afar, but walks on until he may.
                    if (blow == "hook" && !thrall.IsWindingUp) thrall.Transform.Position = field.Home + 7 * Vector3.UnitZ;
                    return IsDue(thrall, blow == "hook" ? Windup.Throw : Windup.Strike);
                });
            case "giant's slam":
                var giant = field.Giant(new(0, 0, 3));
                return (giant.Transform, () => IsDue(giant, Windup.Strike));
            case "forge" or "smith's breath":
                var smith = Raise(FighterTemplates.Smith, 6);
                PkharmatBoss.Make(smith);
                // He would come nearer and strike before he breathes.
                smith.MoveSpeed = 0;
                if (blow == "forge") smith.Health!.SetCurrentAndMaxHealth(3000, 5000);
                return (smith.Transform, () => IsDue(smith, blow == "forge" ? Windup.Ring : Windup.Cone));
            case "bite" or "flame":
                var serpent = Raise(FighterTemplates.Giant, 6);
                SarmakBoss.Make(serpent);
                serpent.Get<SarmakBoss>()!.Enabled = false;
                field.Pass(.5f);
                var moves = Find.First<SarmakMoves>()!;
                moves.Run(moves.Play(blow));
                var due = Clock.Now + (blow == "bite" ? .97f : 1.05f);
                return (serpent.Transform, () => Clock.Now >= due);
            default:
                var giantess = Raise(FighterTemplates.SwordGiant, blow == "leap" ? 11 : 5);
                giantess.Enabled = false;
                Game.Step();
                var she = giantess.Get<SeskaMoves>()!;
                (she.Target, she.Damage) = (field.Hero.Transform, 20);
                she.Run(blow switch
                {
                    "sweep" => she.Sweeps(1, spinLast: false),
                    "spin" => she.Spin(),
                    "thrust" => she.Thrust(),
                    _ => she.Leap(),
                });
                return (giantess.Transform, () =>
                    MathF.Max(MathF.Max(SeskaMoves.BlowIn(field.Home), SeskaMoves.SpinIn(field.Home)), SeskaMoves.LandingIn(field.Home))
                        is >= 0 and < JustBefore);
        }
    }

    private static bool IsDue(Foe foe, Windup kind) => foe.IsWindingUp && foe.Windup == kind && foe.StrikeAt - Clock.Now < JustBefore;

    private UlmarGiant Raise(Template template, float distance)
    {
        var giant = template.Spawn(field.Home + distance * Vector3.UnitZ, Rotations.Look(-Vector3.UnitZ)).Get<UlmarGiant>()!;
        giant.Configure(5000, 22, 2.4f);
        return giant;
    }
}
