using System.Diagnostics;
using System.Numerics;
using Content.Land;
using Content.Places;
using Engine;
using Engine.Desktop;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Maps;
using Roguelike.Scenes;
using Roguelike.World;

namespace Bench;

/// <summary>
/// Measures how long the game's places take to make, and to draw from the game's own camera. Arenas may be named after "valley" on the
/// command line; without names it measures all.
/// </summary>
internal static class ValleyBench
{
    private static readonly string[] Maps = ["arena_canyon", "arena_pillars", "arena_crescent", "arena_embers", "arena_grove", "arena_henge"];

    private const int Pictures = 60;

    public static void Run()
    {
        Print("the shell of all arenas, made", Timed(ArenaShell.Prepare));
        Print("the mountains, painted", Timed(Mountains.Prepare));
        using DesktopWindow window = new("Bench", 1280, 720, offscreen: true);
        ValleyScene.Register();
        RoguelikeHUD.AttachToRuns();
        var named = Maps.Where(static map => Environment.GetCommandLineArgs().Contains(map[6..])).ToArray();
        foreach (var map in named.Length > 0 ? named : Maps)
        {
            ArenaMapDirector.ArenaOverride = map;
            Game.Load(ValleyScene.Name);
            for (var i = 0; i < 10; i++) window.Step();
            Find.First<ArenaMapDirector>()!.BuildForWave(2, force: true);
            for (var i = 0; i < 20; i++) window.Step();
            foreach (var mover in Find.All<Component>())
                if (mover is ThirdPersonCamera) mover.Enabled = false;
            foreach (var page in Find.All<Engine.Canvas.CanvasRoot>(includeInactive: true)) page.Owner.SetActive(false);
            var eye = Camera.Main!.Transform;
            foreach (var pitch in (ReadOnlySpan<float>)[31, 0])
            {
                var turn = Rotations.Euler(pitch, 0, 0);
                eye.Place(new Vector3(0, 1.5f, -8) - 7 * Vector3.Transform(Vector3.UnitZ, turn), turn);
                Frames($"{map[6..]}, {pitch:0}° down", 0);
                if (pitch > 0) Frames($"{map[6..]}, cheapest", RenderBudget.Cheapest);
            }
            if (map != Maps[0]) continue;

            // The empty valley, as the game's camera sees it. The levels of quality are compared by this view.
            var look = Rotations.Euler(31, 0, 0);
            eye.Place(new Vector3(0, 1.5f, -8) - 7 * Vector3.Transform(Vector3.UnitZ, look), look);
            foreach (var body in Find.All<SkinnedMeshRenderer>()) body.Enabled = false;
            for (var level = 0; level <= RenderBudget.Cheapest; level++) Frames($"empty valley, level {level}", level);
        }

        void Frames(string name, int level)
        {
            RenderBudget.SetLevel(level, "bench");
            for (var i = 0; i < 4; i++) window.Step();
            var (best, life) = (double.MaxValue, double.MaxValue);
            var busy = Environment.CpuUsage.TotalTime;
            var (draw, began) = (Stages.Draw!, 0L);
            Stages.Draw = () =>
            {
                life = Math.Min(life, Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                draw();
            };
            for (var i = 0; i < Pictures; i++)
            {
                window.Finish();
                began = Stopwatch.GetTimestamp();
                window.Step();
                window.Finish();
                best = Math.Min(best, Stopwatch.GetElapsedTime(began).TotalMilliseconds);
            }
            Stages.Draw = draw;
            busy = Environment.CpuUsage.TotalTime - busy;
            Console.WriteLine(
                $"  {name,-26} {best,5:0.0} ms at best, {busy.TotalMilliseconds / Pictures,5:0.0} ms of all cores, "
                + $"simulation {life:0.00} ms, {window.Work.Triangles:N0} triangles");
        }
    }

    private static double Timed(Action work)
    {
        var started = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(started).TotalMilliseconds;
    }

    private static void Print(string name, double milliseconds) => Console.WriteLine($"  {name,-40} {milliseconds,7:0.0} ms");
}
