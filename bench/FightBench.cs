using System.Numerics;
using Engine;
using Engine.Numerics;
using Engine.Physics;
using Harness.Roguelike;
using Roguelike.Foes;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Bench;

/// <summary>Measures thinking, steering and moving in a fight of twenty thralls and three giants against a hero who can't fall.</summary>
internal static class FightBench
{
    private const int Thralls = 20, Giants = 3, Frames = 1800;

    public static void Run()
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        Chance.Seed(7);
        var hero = Stage.Open().Hero;
        for (var i = 0; i < 24; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var rock = new SceneObject("Rock").Add<CapsuleCollider>();
            (rock.Radius, rock.Height, rock.Transform.Position) = (.8f, 3, new Vector3(sin, .05f, cos) * (8 + .6f * i));
        }
        hero.CommandSource = new BotCommandSource(hero, seekChests: false, BotProfile.Skilled);
        Game.Step();
        hero.Health!.SetCurrentAndMaxHealth(1e9f, 1e9f);
        for (var i = 0; i < Thralls + Giants; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var at = new Vector3(sin, 0, cos) * (10 + .4f * i);
            if (i < Thralls) FighterTemplates.Thrall.Spawn(at, Quaternion.Identity).Get<ThrallWarrior>()!.Configure(1e7f, 1, 3.6f);
            else FighterTemplates.Giant.Spawn(at, Quaternion.Identity).Get<UlmarGiant>()!.Configure(1e8f, 1, 2.4f);
        }
        for (var i = 0; i < 600; i++) Game.Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Measure.Print("a whole frame of the fight", Measure.Times(Frames, Game.Step));
        Console.WriteLine(
            $"  {(GC.GetAllocatedBytesForCurrentThread() - before) / Frames} bytes a frame, {Find.All<CombatTargetComponent>().Length} fighters");
    }
}
