using System.Numerics;

namespace Harness.Capture;

internal sealed partial class InteractionTakes
{
    /// <summary>Logs what stands near the camera, or between it and the hero, and so may hide the action.</summary>
    private void LogOccluders(string take)
    {
        // Metres from the camera, metres from the line of sight at the hero and at the camera, and the size of what can't stand between.
        const float Close = 3, Around = 1.5f, AroundEye = 2.8f, Scenery = 20;
        var cameraPosition = Camera.Main!.Transform.Position;
        var toHero = hero.Transform.Position + Vector3.UnitY - cameraPosition;
        var heroDistance = toHero.Length();
        toHero = toHero.Unit();
        List<string> found = [];
        foreach (var renderer in Find.All<MeshRenderer>())
        {
            if (!renderer.Enabled || renderer.Bounds.Size.Length() >= Scenery || renderer.Owner.GetInParents<CombatTargetComponent>() != null)
                continue;
            var distanceAhead = Vector3.Dot(toHero, renderer.Bounds.Centre - cameraPosition);
            var isClose = renderer.Bounds.Distance(cameraPosition) < Close;
            var room = float.Lerp(AroundEye, Around, Math.Clamp(distanceAhead / heroDistance, 0, 1));
            var isBetween = distanceAhead > 0 && distanceAhead < heroDistance - .9f
                && renderer.Bounds.Distance(cameraPosition + toHero * distanceAhead) < room;
            if (isClose || isBetween)
                found.Add($"{renderer.Name}[{renderer.Material?.Shader?.Name ?? "-"}]{(isClose ? " near" : "")}{(isBetween ? " between" : "")}");
        }
        driver.LogEvent($"occluders {take}: {(found.Count > 0 ? string.Join(", ", found) : "none")}");
    }
}
