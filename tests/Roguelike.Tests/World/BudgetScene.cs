using System.Numerics;
using Engine;
using Engine.Graphics;
using Roguelike.Developer;
using Roguelike.World;

namespace Roguelike.Tests.World;

/// <summary>An empty scene with a camera, at 60 frames a second. Settings that a test changes are reset after it.</summary>
public abstract class BudgetScene : IDisposable
{
    protected BudgetScene()
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        Game.Register("Budget", static _ => { });
        Game.Load("Budget");
        Game.Step();
        Eye = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
    }

    protected Camera Eye { get; }

    public void Dispose()
    {
        foreach (var knob in (DeveloperSetting[])
            [DeveloperSettings.Tier, DeveloperSettings.Scale, DeveloperSettings.Governor, DeveloperSettings.DitherPick])
            knob.Set(null);
        ShaderGlobals.Set("_RLViewTarget", Vector4.Zero);
        OcclusionDither.Stop();
        RenderBudget.SetLevel(0, "test");
        Game.Load("Budget");
        Game.Step();
        RenderSettings.Quality = RenderQuality.Levels[0];
        Clock.FixedFrameSeconds = 0;
        GC.SuppressFinalize(this);
    }
}
