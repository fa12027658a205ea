using System.Globalization;
using System.Numerics;
using Battlefield.Forces;

namespace Harness.Probes;

internal sealed partial class EnemyArtilleryProbe
{
    private const int MostFrames = 450, AfterImpact = 5;
    private const float BetweenFrames = .15f, BetweenNotes = .1f, BetweenImpacts = .08f;

    private double nextCaptureAt, nextTelemetryAt, lastShotAt;
    private int frame;

    protected override void OnLateUpdate()
    {
        if (status != null)
            status.Text = string.Create(
                CultureInfo.InvariantCulture, $"Cannon cart   |   shots {Shots}   |   tower {TowerLeft:0}/{TowerHealth:0}   |   {State}");
        if (enemy == null) return;
        UpdateCamera();
        if (Clock.RealNow < nextTelemetryAt) return;
        nextTelemetryAt = Clock.RealNow + BetweenNotes;
        try
        {
            var temporaryFile = Path.Combine(directory, "telemetry.tmp");
            File.WriteAllText(temporaryFile, Json.Write(Describe()));
            File.Move(temporaryFile, Path.Combine(directory, "telemetry.json"), overwrite: true);
        }
        catch (IOException)
        {
            // Another program is reading the file; new values come soon.
        }
    }

    private void UpdateCamera()
    {
        if (Camera.Main.OrNull() is not { } view) return;
        var cartTransform = enemy!.Transform;
        var (up, ahead, right) = (Vector3.UnitY, cartTransform.Forward, cartTransform.Right);
        var body = cartTransform.Position + 1.1f * up - .6f * ahead;
        var lastMissile = missiles.Count > 0 ? missiles[^1] : null;
        var (focus, cameraOffset, halfHeight) = viewName switch
        {
            "Battle" => (new(-21, 1, 0), new(5, 36, -28), 28),
            "Target" => (Tower.Transform.Position + up, new(-5, 6, -8), 4.5f),
            "Flight" when lastMissile != null => (lastMissile.Transform.Position, new(-2, 2, -6), 2.8f),
            "Side" => (body, 3 * up - 7 * right, 3.1f),
            "Rear" => (body, -7 * ahead - 5 * right + 4 * up, 3.1f),
            _ => (body, 7 * ahead + 5 * right + 5 * up, 3.1f),
        };
        (view.Orthographic, view.HalfHeight) = (true, halfHeight);
        view.Transform.Place(focus + cameraOffset, Rotations.Look(-cameraOffset));
    }

    private void Follow(SceneObject spawned)
    {
        if (spawned.Get<Projectile>() is not { } missile) return;
        missiles.Add(spawned);
        var number = ++Shots;
        lastShotAt = SceneSimulation.Time(this);
        missile.ImpactOccurred += _ => Run(Watch(number));
        ProbeOutput.AddLine(Path.Combine(directory, "shots.jsonl"), Json.Write(new Shot(
            lastShotAt, Vector3.Distance(enemy!.Transform.Position, Tower.Transform.Position),
            spawned.Transform.Position, enemy.ProjectileSpawnPosition)));
        this.Photograph(PathOf($"release-{number:00}"));
    }

    private IEnumerator<Wait> Watch(int shot)
    {
        if (ShowsImpacts) viewName = "Target";
        for (var i = 0; i < AfterImpact; i++)
        {
            yield return Wait.Seconds(BetweenImpacts);
            this.Photograph(PathOf($"impact-{shot:00}-{i}"));
        }
        yield return Wait.Frame;
        if (ShowsImpacts) viewName = "Detail";
    }

    private IEnumerator<Wait> Film()
    {
        while (frame < MostFrames)
        {
            yield return Wait.EndOfFrame;
            if (enemy == null || !started || paused || Clock.RealNow < nextCaptureAt) continue;
            nextCaptureAt = Clock.RealNow + BetweenFrames;
            this.Photograph(PathOf($"motion-{frame:000}"));
            ProbeOutput.AddLine(Path.Combine(directory, "frames.jsonl"), Json.Write(Describe()));
            frame++;
        }
    }

    private Telemetry Describe() => new(
        Shots, frame, SceneSimulation.Time(this), TowerLeft, Shots > 0 ? (float)(SceneSimulation.Time(this) - lastShotAt) : -1,
        cart != null ? cart.Travel : 0, enemy!.IsAttacking, paused,
        enemy.Fighter.Walker.Stopped, enemy.Transform.Position, viewName);

    private string PathOf(string picture) => Path.Combine(directory, picture + ".png");

    private sealed record Shot(double Time, float Distance, Vector3 Origin, Vector3 Muzzle);

    private sealed record Telemetry(
        int Shots, int Frame, double Time, float Health, float ShotAge, float WheelTravel, bool Attacking, bool Paused, bool Stopped,
        Vector3 Position, string View);
}
