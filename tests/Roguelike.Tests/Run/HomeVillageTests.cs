using Engine;
using Engine.Graphics;
using Roguelike.Run;
using Roguelike.Scenes;

namespace Roguelike.Tests.Run;

public sealed class HomeVillageTests : IDisposable
{
    private readonly Camera camera;
    private readonly AulDiorama aul;

    public HomeVillageTests()
    {
        camera = new SceneObject("view") { Tag = Camera.MainTag }.Add<Camera>();
        (camera.FieldOfView, camera.Aspect) = (55, 16 / 9f);
        HomeVillage.Build(null);
        aul = AulDiorama.Find()!;
    }

    public void Dispose()
    {
        while (Game.Scene.Roots is [var thing, ..]) thing.Owner.DestroyNow();
    }

    [Fact]
    public void The_home_village_is_rendered_only_while_it_is_shown()
    {
        var usual = RenderSettings.Quality;
        Assert.Empty(Seen());
        aul.Show(new());
        Assert.Single(aul.TowerTiers, static tower => tower.Active && tower.Get<MeshRenderer>()!.Mesh is not null);
        Assert.NotEmpty(Seen());
        aul.Hide();
        Assert.Empty(Seen());
        Assert.Equal(usual, RenderSettings.Quality);

        // Damage numbers that other tests have left in the air belong to no scene.
        static Renderer[] Seen() => [.. Find.All<Renderer>().Where(static shown => shown.Owner.Scene == Game.Scene)];
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Each_building_is_seen_between_the_panels(int building)
    {
        aul.Show(new());
        foreach (var focus in (ReadOnlySpan<int>)[-1, building])
        {
            aul.Focus(focus, snap: true);
            var seen = camera.WorldToViewport(aul.Sites[building].Position);
            Assert.InRange(seen.X, .27f, .55f);
            Assert.InRange(seen.Y, 0, .85f);
            Assert.True(seen.Z > 0);
        }
    }
}
