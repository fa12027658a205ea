using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Scenes;

namespace Roguelike.Tests.Fights;

/// <summary>A stage on which the test presses the hero's buttons, at 60 frames a second.</summary>
internal sealed class Field : IDisposable
{
    private const float Frame = 1 / 60f;

    /// <param name="days">Days that the game has already been running.</param>
    public Field(HeroClass heroClass = HeroClass.Swordsman, int days = 0)
    {
        Clock.FixedFrameSeconds = Frame;
        Clock.Now += days * 86400.0;
        Clock.RealNow += days * 86400.0;
        GameFeel.SuppressTimeEffects = true;
        GameTime.Reset();
        Chance.Seed(1);
        Hero = Stage.Open(Buttons).Hero;
        Game.Step();
        Hero.SetClass(heroClass);
        Hero.Stats!.CritChance = 0;
        Pass(.2f);
    }

    public PlayerController Hero { get; }

    public Buttons Buttons { get; } = new();

    public void Dispose()
    {
        while (Game.Scene.Roots is [var thing, ..]) thing.Owner.DestroyNow();
        // Calls and damage numbers outlast the scene, and take a while to fade.
        Pass(2);
        Clock.FixedFrameSeconds = 0;
        GameFeel.SuppressTimeEffects = false;
    }

    public void Pass(float seconds)
    {
        for (var frame = 0; frame < (int)MathF.Round(seconds / Frame); frame++) Game.Step();
    }

    /// <summary>Waits for a condition and returns the seconds that it took; infinity if it wasn't met.</summary>
    public float Until(Func<bool> happens, float patience = 10)
    {
        for (var waited = 0f; waited < patience; waited += Frame)
        {
            if (happens()) return waited;
            Game.Step();
        }
        return float.PositiveInfinity;
    }

    /// <summary>Creates a thrall who stands still and doesn't fight back.</summary>
    public ThrallWarrior Dummy(Vector3 at, float health)
    {
        var thrall = Stage.AddDummy(at, health);
        Game.Step();
        return thrall;
    }

    public UlmarGiant Giant(Vector3 at) => Stage.Giant(at);
}

internal sealed class Buttons : IPlayerCommandSource
{
    private PlayerCommands held, once;

    public PlayerCommands ReadCommands()
    {
        var commands = once with { Move = held.Move, Guard = held.Guard, HeavyHeld = held.HeavyHeld };
        once = default;
        return commands;
    }

    public void Move(Vector2 stick) => held.Move = stick;

    public void Guard(bool down) => held.Guard = down;

    public void Hold(bool down) => held.HeavyHeld = down;

    public void Press(PlayerCommands commands) => once = commands;
}
