using System.Globalization;
using System.Numerics;
using Application;
using Battlefield.Forces;

namespace Harness.Gallery;

/// <summary>Counts somebody's shots and says when each leaves and where it strikes. <c>-shots FOLDER</c> keeps a picture of both.</summary>
internal sealed class ShotLog
{
    private readonly string? folder;

    public ShotLog(Component shooter)
    {
        if (new LaunchOptions(Platform.Current.Arguments).Next("-shots") is { } wanted) folder = Directory.CreateDirectory(wanted).FullName;
        SimulationSpawnComponent.Ensure(shooter.Owner).Spawned += (_, made) =>
        {
            if (made.Get<Projectile>() is { } missile) Follow(missile, ++Count);
        };
    }

    public int Count { get; private set; }

    private void Follow(Projectile missile, int number)
    {
        var name = missile.Name.Replace("(Clone)", "", StringComparison.Ordinal);
        Tell("leaves", missile.Transform.Position);
        missile.ImpactOccurred += point => Tell("strikes", point.ToVector());

        void Tell(string what, Vector3 at)
        {
            Log.Info(string.Create(CultureInfo.InvariantCulture, $"[Gallery] {name} {number} {what} at {at:0.00} after {Clock.SceneNow:0.00} s"));
            if (folder is not null) Screenshot.SaveNext(Path.Combine(folder, $"{name}-{number:00}-{what}.png"));
        }
    }
}
