using Engine;
using Engine.Graphics;
using Roguelike.Feel;
using Roguelike.Maps;
using Roguelike.Scenes;
using Roguelike.World;

namespace Roguelike.Tests.World;

public sealed class MeadowTests : IDisposable
{
    public void Dispose()
    {
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
        Clock.FixedFrameSeconds = 0;
        GameTime.Reset();
    }

    [Fact]
    public void An_arena_whose_paths_are_cleared_keeps_all_its_grass()
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        GameTime.Reset();
        ValleyScene.Register();
        Game.Load(ValleyScene.Name);
        for (var i = 0; i < 5; i++) Game.Step();
        Find.First<ArenaMapDirector>()!.BuildForWave(2, force: true);
        Game.Step();
        var squares = Find.First<MeadowGrass>()!.Owner.GetAllInChildren<MeshRenderer>(includeInactive: true);
        Assert.NotEmpty(squares);
        Assert.All(squares, static square => Assert.True(square.Enabled));
    }
}
