using System.Numerics;
using Engine.Numerics;

namespace Engine.Tests;

public sealed class TransformTests
{
    [Fact]
    public void A_child_follows_the_place_turn_and_stretch_of_its_parent_until_it_leaves()
    {
        var parent = new SceneObject("Parent").Transform;
        var child = new SceneObject("Child", parent).Transform;
        child.LocalPosition = new(1, 1, 1);
        parent.Place(new(10, 0, 0), Rotations.About(Vector3.UnitZ, 90));
        parent.LocalScale = new(2, 3, 4);
        Expect(new(7, 2, 4));
        child.SetParent(null);
        parent.Position = Vector3.Zero;
        Expect(new(7, 2, 4));

        void Expect(Vector3 place) => Assert.InRange(Vector3.Distance(place, child.Position), 0, 1e-4f);
    }
}
