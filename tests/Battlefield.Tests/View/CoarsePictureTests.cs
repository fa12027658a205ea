using System.Numerics;
using Content.Armies;
using Engine;
using Engine.Graphics;

namespace Battlefield.Tests.View;

/// <summary>Slow graphics cards draw the world with fewer pixels than the screen has.</summary>
public sealed class CoarsePictureTests
{
    /// <summary>At half the resolution, men in the middle of a fight were cones without legs.</summary>
    [Theory]
    [InlineData(12)]
    [InlineData(30)]
    public void Bodies_lose_only_what_the_pixels_cannot_show(float distance) =>
        Assert.Equal(DetailAt(2 * distance, 1), DetailAt(distance, .5f));

    private static int DetailAt(float distance, float scale)
    {
        var army = Army(distance, scale);
        army.Enlist(FighterKind.Archer, new SceneObject("Archer").Transform, Banner.First);
        Game.Step();
        return army.Census.ToList().IndexOf(1);
    }

    /// <summary>Returns an army without fighters, at which a camera looks from some metres away.</summary>
    private static ArmyView Army(float distance, float scale)
    {
        _ = new Field();
        var eye = new SceneObject("Eye") { Tag = Camera.MainTag }.Add<Camera>();
        (eye.Transform.Position, eye.Scale) = (new(0, 0, -distance), scale);
        return new SceneObject("Army").Add<ArmyView>();
    }
}
