using System.Numerics;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Battlefield.View;
using Domain.Strongholds.Towers;
using Engine;
using Engine.Input;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.View;

public sealed class CameraMoveTests
{
    /// <summary>If this fails, the picture is full of shingles when the player moves the view past his greatest tower.</summary>
    [Fact]
    public void The_nearest_view_passes_above_the_highest_roof()
    {
        Field.Open("PvPArena");
        var (view, tower) = (Find.First<CameraMove>()!, Find.First<Tower>()!);
        tower.Level.SetLevel(TowerLevel.Maximum);
        view.ZoomBy(CameraMove.MaxZoom);
        for (var ahead = 0; ahead < 30; ahead++)
        {
            view.FocusOn(tower.Transform.Position + new Vector3(0, 0, ahead));
            var camera = view.Camera.Transform.Position;
            if (Ground.Distance(camera, tower.Transform.Position) < 3) Assert.InRange(camera.Y - tower.Transform.Position.Y, 23.6f, 30);
        }
    }

    /// <summary>
    /// Roofs keep the camera up. If this fails, the wheel seems dead for many notches there, or the view moves the wrong way.
    /// </summary>
    [Fact]
    public void Over_roofs_every_notch_outwards_moves_the_view_away_at_once()
    {
        Field.Open("Shatoy");
        Find.First<OpeningView>()!.Destroy();
        var view = Find.First<CameraMove>()!;
        Vector3 village = Find.First<Village>()!.Transform.Position, tower = Find.First<Tower>()!.Transform.Position;
        Input.MoveMouse(new(520, 420), default);
        Game.Step();
        Clock.Scale = 0;
        foreach (var place in (Vector3[])[village, village - new Vector3(0, 0, 12), tower, tower + new Vector3(7, 0, 0)])
        {
            view.FocusOn(place);
            view.ZoomBy(view.ZoomLevel - 30);
            for (var notch = 0; notch < 24; notch++) Turn(1);
            Assert.InRange(Turn(-1), .8f, 2.5f);
            // The same for a player who comes from open ground with the nearest view.
            view.ZoomBy(CameraMove.MaxZoom);
            Assert.InRange(Turn(-1), .8f, 2.5f);
        }

        // Returns by how many metres the camera rises.
        float Turn(float notches)
        {
            var eye = view.Camera.Transform;
            var first = eye.Position.Y;
            Input.TurnWheel(notches);
            for (var frame = 0; frame < 20; frame++)
            {
                var last = eye.Position.Y;
                Game.Step();
                Assert.InRange((last - eye.Position.Y) * notches, -.001f, 1);
            }
            return eye.Position.Y - first;
        }
    }
}
