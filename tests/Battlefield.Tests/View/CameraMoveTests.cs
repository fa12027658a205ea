using System.Numerics;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.View;

public sealed class CameraMoveTests
{
    /// <summary>If this fails, the shells meant for raiders on a hill fall some metres beside them.</summary>
    [Theory]
    [InlineData("PvPArena")]
    [InlineData("Shatoy")]
    public void A_place_on_a_slope_that_the_player_aims_at_lies_in_the_middle(string battle)
    {
        Field.Open(battle);
        var view = Find.First<CameraMove>()!;
        var home = Find.First<Commander>()!.LocalVillage!.Transform.Position;
        foreach (var camp in Find.All<EnemyCamp>())
            for (var part = .1f; part < 1; part += .2f)
            {
                var place = Vector3.Lerp(home, camp.Transform.Position, part);
                place.Y = view.Ground.HeightAt(place.X, place.Z);
                view.AimAt(place);
                var ray = view.Camera.ViewportToRay(new(.5f));
                Assert.True(view.Ground.TryHit(ray.Origin, ray.Direction, out var seen));
                Assert.InRange(Ground.Distance(seen, place), 0, 1);
            }
    }
}
