using System.Numerics;

namespace Harness.Capture;

internal sealed partial class InteractionTakes
{
    /// <summary>Logs what stands near the camera, or between it and the hero, and so may hide the action.</summary>
    private void LogOccluders(string take)
    {
        const float Close = 3, Around = 1.5f, AroundEye = 2.8f, Scenery = 20;
        var eye = Camera.Main!.Transform.Position;
        var way = hero.Transform.Position + Vector3.UnitY - eye;
        var far = way.Length();
        way = way.Unit();
        List<string> found = [];
        foreach (var shown in Find.All<MeshRenderer>())
        {
            if (!shown.Enabled || shown.Bounds.Size.Length() >= Scenery || shown.Owner.GetInParents<CombatTargetComponent>() != null) continue;
            var along = Vector3.Dot(way, shown.Bounds.Centre - eye);
            var isClose = shown.Bounds.Distance(eye) < Close;
            var isBetween = along > 0 && along < far - .9f
                && shown.Bounds.Distance(eye + way * along) < float.Lerp(AroundEye, Around, Math.Clamp(along / far, 0, 1));
            if (isClose || isBetween)
                found.Add($"{shown.Name}[{shown.Material?.Shader?.Name ?? "-"}]{(isClose ? " near" : "")}{(isBetween ? " between" : "")}");
        }
        driver.LogEvent($"occluders {take}: {(found.Count > 0 ? string.Join(", ", found) : "none")}");
    }
}
