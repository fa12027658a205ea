namespace Harness.Roguelike;

/// <summary>Takes an unattended run's pictures, numbers them and enters them in its report.</summary>
internal sealed class HarnessCamera(RunDriver driver)
{
    private const float MarkerPause = 2;

    private readonly List<(string Text, int Delay)> markers = [];
    private string? requested;
    private int countdown;
    private double nextMarkerAt;
    private bool drawsAll = true;

    /// <summary>The number of the next picture, whatever its kind.</summary>
    public int Index { get; private set; }

    /// <summary>Whether frames are drawn of which there is no picture. Most of a capture's time would go into them.</summary>
    public bool DrawsAll
    {
        set => Screen.IsDrawn = drawsAll = value;
    }

    private static bool TrueCapture => Switches.TrueCapture.On;

    /// <summary>A label as a part of a file name.</summary>
    public static string Slug(string text) =>
        string.Concat(text.Select(static letter => char.IsLetterOrDigit(letter) ? char.ToLowerInvariant(letter) : '-')).Trim('-');

    /// <summary>Whom the view follows, with his number in a shared run.</summary>
    public static string TargetLabel()
    {
        var camera = Find.First<ThirdPersonCamera>();
        return camera != null && camera.Target != null ? $"{camera.Target.Name}/{RoguelikeNetworkManager.IdOf(camera.Target)}" : "none/0";
    }

    /// <summary>Takes the markers: words of log lines on which a picture is taken, some frames later if they say so.</summary>
    public void ReadMarkers(string list)
    {
        foreach (var item in list.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = item.Trim().Split('+');
            markers.Add((parts[0].Trim(), parts.Length > 1 && int.TryParse(parts[1], out var delay) ? delay : 0));
        }
        if (markers.Count == 0) return;
        driver.LogEvent($"shooting on {markers.Count}: {string.Join(' ', markers.Select(static marker => Slug(marker.Text)))}");
    }

    /// <summary>Offers a line of the log to the markers.</summary>
    public void MaybeShoot(string line)
    {
        if (requested is not null || markers.Count == 0 || Clock.RealNow < nextMarkerAt) return;
        foreach (var (text, delay) in markers)
        {
            if (!line.Contains(text, StringComparison.OrdinalIgnoreCase)) continue;
            (requested, countdown, nextMarkerAt) = (text, delay, Clock.RealNow + MarkerPause);
            return;
        }
    }

    /// <summary>Takes a picture that a marker asked for, when its frame has come.</summary>
    public void ShootRequested()
    {
        if (requested is not { } label || countdown-- >= 1) return;
        requested = null;
        Shoot(label);
    }

    /// <summary>Takes a picture of this frame, interface included, as soon as it is finished.</summary>
    public void Shoot(string? label = null)
    {
        // Nobody looks at the pictures of a soak run, and drawing one can hold it up for seconds.
        if (!Platform.Current.HasGraphics || Switches.Soak.IsSet) return;
        var composed = TrueCapture;
        var name = (composed ? "true" : "") + (label is null
            ? $"{(composed ? "_" : "shot_")}{Index:D3}_{driver.RunTime:F0}s.png"
            : $"mark_{Index:D3}_{Slug(label)}.png");
        Index++;
        Screen.IsDrawn = true;
        driver.Run(Save(name, label));
    }

    private IEnumerator<Wait> Save(string name, string? label)
    {
        yield return Wait.EndOfFrame;
        Screen.IsDrawn = drawsAll;
        try
        {
            using var picture = Screenshot.Take();
            if (picture is null) yield break;
            ImageFile.Save(picture, Path.Combine(driver.OutputDirectory, name));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            Log.Warning($"[RoguelikeHarness] screenshot failed: {error.Message}");
            yield break;
        }
        driver.Report.Screenshots.Add(name);
        if (label is not null && Camera.Main is var main && main != null) driver.LogEvent($"aimed shot -> {name} ({Describe(main)})");
    }

    private static string Describe(Camera camera)
    {
        var (at, turn) = (camera.Transform.Position, camera.Transform.Rotation.Euler());
        return $"camera at ({at.X:F0}, {at.Y:F0}, {at.Z:F0}), yaw {turn.Y:F0}, pitch {turn.X:F0}, fov {camera.FieldOfView:F0}";
    }
}
