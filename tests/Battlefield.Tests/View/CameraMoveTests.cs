using System.Numerics;
using Battlefield.Strongholds;
using Battlefield.View;
using Domain.Strongholds.Towers;
using Engine;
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
}
