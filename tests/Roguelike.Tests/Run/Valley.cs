using System.Runtime.CompilerServices;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Scenes;

namespace Roguelike.Tests.Run;

/// <summary>The shipped game on its title, with nothing chosen yet, at 60 frames a second.</summary>
internal sealed class Valley : IDisposable
{
    public Valley()
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        GameTime.Reset();
        // The same arena comes up in every test, whichever tests have run before.
        Chance.Seed(1);
        Screen.Resize(1920, 1080);
        Input.MoveMouse(Screen.Size / 2, default);
        HeroClasses.Selected = HeroClass.Swordsman;
        ValleyScene.Register();
        Game.Load(ValleyScene.Name);
        Pass(2);
    }

    public static RoguelikeGameController Run => Find.First<RoguelikeGameController>()!;

    /// <summary>Hosts a run that others can join.</summary>
    public static void Host()
    {
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        Run.StartCoop(host: true);
    }

    public void Dispose()
    {
        RoguelikeNetworkManager.StopSession();
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
        Clock.FixedFrameSeconds = 0;
        GameTime.Reset();
    }

    public static void Pass(int frames)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }

    /// <summary>Plays until something happens, for a minute at most.</summary>
    /// <param name="what">Names it for the message of a test that waits in vain.</param>
    public static void Until(Func<bool> happens, [CallerArgumentExpression(nameof(happens))] string what = "")
    {
        for (var frame = 0; frame < 60 * 60; frame++)
        {
            if (happens()) return;
            Game.Step();
        }
        Assert.Fail($"Waited in vain for this: {what}");
    }

    public static void Tap(Key key)
    {
        Input.Press(key, true);
        Game.Step();
        Input.Press(key, false);
        Game.Step();
    }
}
