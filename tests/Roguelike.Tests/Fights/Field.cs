using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>A stage on which the test presses the hero's buttons, at 60 frames a second.</summary>
internal sealed class Field : IDisposable
{
    private const float Frame = 1 / 60f;

    /// <param name="days">Days that the game has already been running.</param>
    /// <param name="home">
    /// Place where the hero stands at first. It isn't the middle of the world, where even code works that takes a place for a distance.
    /// </param>
    public Field(HeroClass heroClass = HeroClass.Swordsman, int days = 0, Vector3? home = null)
    {
        Home = home ?? new(30, 0, -20);
        Clock.FixedFrameSeconds = Frame;
        Clock.Now += days * 86400.0;
        Clock.RealNow += days * 86400.0;
        GameFeel.SuppressTimeEffects = true;
        GameTime.Reset();
        Chance.Seed(1);
        Hero = Stage.Open(Buttons).Hero;
        Hero.Transform.Position = Home;
        Game.Step();
        Hero.SetClass(heroClass);
        Hero.Stats.CritChance = 0;
        Pass(.2f);
    }

    public PlayerController Hero { get; }

    public Vector3 Home { get; }

    public Buttons Buttons { get; } = new();

    /// <summary>Creates a giant who is ready to become a great boss, and a hero who doesn't fall at once.</summary>
    public static (UlmarGiant Giant, HealthComponent Life) Raise(Field field, Template template, Vector3 at)
    {
        field.Hero.Health!.SetCurrentAndMaxHealth(100, 100);
        var giant = template.Spawn(field.Home + at, Rotations.Look(-at)).Get<UlmarGiant>()!;
        giant.Configure(1000, 22, 2.4f);
        return (giant, giant.Get<HealthComponent>()!);
    }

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

    /// <summary>Waits for something that must happen, and returns the seconds that it took.</summary>
    public float Await(Func<bool> happens, float patience = 10, [CallerArgumentExpression(nameof(happens))] string what = "")
    {
        var waited = Until(happens, patience);
        Assert.True(float.IsFinite(waited), $"This didn't happen within {patience} s: {what}");
        return waited;
    }

    /// <summary>Creates a thrall who stands still and doesn't fight back.</summary>
    /// <param name="at">Place relative to <see cref="Home"/>, which he faces.</param>
    public ThrallWarrior Dummy(Vector3 at, float health)
    {
        var thrall = Stage.AddDummy(Home + at, health, -Ground.Flat(at));
        Game.Step();
        return thrall;
    }

    public UlmarGiant Giant(Vector3 at)
    {
        var giant = Stage.Giant(Home + at);
        giant.Transform.Rotation = Rotations.Look(-Ground.Flat(at));
        return giant;
    }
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

    /// <summary>Presses the key of the hero's first ability.</summary>
    public void UseAbility()
    {
        PlayerCommands press = default;
        press.PressAbility(0);
        Press(press);
    }
}
