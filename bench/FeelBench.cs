using System.Numerics;
using Engine;
using Engine.Audio;
using Engine.Graphics;
using Engine.Physics;
using Roguelike.Feel;
using Roguelike.Hero;
using Varrow.EngineRuntime;

namespace Bench;

/// <summary>
/// Measures the effects of a fight: 24 bodies that step, flash, burn and bleed, and ten blows a second with their particles, slams and
/// warnings on the ground. The particles are turned into vertices, but not drawn.
/// </summary>
internal static class FeelBench
{
    private const int Bodies = 24, Frames = 2400;

    public static void Run()
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Transform.Position = new(0, 4, -9);
        var ground = new SceneObject("Ground").Add<BoxCollider>();
        (ground.Size, ground.Centre) = (new(80, 1, 80), new(0, -.5f, 0));
        foreach (var slot in (string[])["sabreHit", "thudClips", "slamClips", "slamSubClip", "dirtSteps", "grassSteps"])
            JuiceKit.Clips[slot] = [new(slot, new float[15000])];
        new SceneObject("Kit").Add<JuiceKit>();
        DamagePopup.Prewarm(16);
        var bodies = Enumerable.Range(0, Bodies).Select(Fighter).ToArray();
        var hero = Fighter(Bodies);
        hero.SetTeam(CombatTeam.Team1);
        BatchBuffer corners = new();
        var sound = new float[1470];
        var (frame, most) = (0, 0);

        for (var i = 0; i < 600; i++) Step();
        Measure.Print("a frame of a full fight", Measure.Times(Frames, Step));
        var bytes = Measure.Bytes(600, Step);
        Console.WriteLine($"  at most {most} particles, {bytes} bytes a frame");
        foreach (var body in bodies) body.Owner.DestroyNow();

        void Step()
        {
            frame++;
            var victim = bodies[frame / 6 % Bodies];
            if (frame % 6 == 0)
                MeleeStrike.Land(
                    hero, victim, default, victim.Position,
                    new(20, IsCritical: frame % 18 == 0, Knockback: .5f, IsHeavy: frame % 12 == 0));
            if (frame % 60 == 0) Slam(victim.Position);
            if (frame % 30 == 0) Burning.Ignite(bodies[frame / 30 % 4], 2, 4);
            foreach (var body in bodies)
                body.Transform.Child("LeftFoot")!.LocalPosition = new(0, MathF.Max(0, .2f * MathF.Sin(frame * .2f + body.Id)), 0);
            Game.Step();
            AudioListener.Mixer.Render(sound);
            corners.Clear();
            foreach (var shown in Renderer.Living)
                if (shown is BatchRenderer batch)
                {
                    _ = batch.Bounds;
                    batch.Fill(camera, corners);
                }
            most = Math.Max(most, ImpactFx.LiveParticles);
        }

        static void Slam(Vector3 at)
        {
            JuiceKit.PlaySlam(at);
            ImpactFx.GroundSlam(at, 3);
            JuiceKit.DangerSector(at, Vector3.UnitZ, 4, 120, 1);
            JuiceKit.DangerMarker(at, 2, 1);
            JuiceKit.DangerLane(at, Vector3.UnitX, 8, 1.5f, 1);
        }
    }

    private static CombatTargetComponent Fighter(int number)
    {
        var made = SceneObject.CreateInactive("fighter");
        var (sine, cosine) = MathF.SinCos(number * 2.4f);
        made.Transform.Position = new Vector3(sine, 0, cosine) * (2 + .3f * number);
        made.Add<HealthComponent>().StartingHealth = 1e6f;
        var walker = made.Add<CharacterBody>();
        (walker.Height, walker.Radius, walker.Centre) = (1.8f, .4f, new(0, .9f, 0));
        var skin = made.Add<MeshRenderer>();
        skin.Material = new(Shader.Find("Standard"));
        new SceneObject("LeftFoot", made.Transform);
        var aim = new SceneObject("Aim", made.Transform).Transform;
        aim.LocalPosition = new(0, 1.2f, 0);
        made.Add<KnockbackReceiver>();
        made.Add<HitFlash>();
        made.Add<Footfalls>();
        var target = made.Add<CombatTargetComponent>();
        target.SetAimPoint(aim);
        made.SetActive(true);
        target.SetTeam(CombatTeam.Enemy);
        return target;
    }
}
