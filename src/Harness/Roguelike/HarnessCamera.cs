namespace Harness.Roguelike;

/// <summary>Takes the pictures of an unattended run, numbers them and lists them in its report.</summary>
internal sealed class HarnessCamera(RunDriver driver)
{
    private const float MarkerPause = 2;

    private const int UsualWidth = 1280;

    private readonly List<(string Text, int Delay)> markers = [];
    private string? requestedLabel;
    private int framesUntilRequested;
    private double nextMarkerAt;
    private bool drawsAll = true;

    /// <summary>Number of the next picture.</summary>
    public int Index { get; private set; }

    /// <summary>Whether to draw frames that aren't saved as pictures. In runs made for pictures, these would take most of the time.</summary>
    public bool DrawsAll
    {
        set => Screen.IsDrawn = drawsAll = value;
    }

    private static bool TrueCapture => Switches.TrueCapture.On;

    /// <summary>Returns a label in a form that suits file names.</summary>
    public static string Slug(string text) =>
        string.Concat(text.Select(static letter => char.IsLetterOrDigit(letter) ? char.ToLowerInvariant(letter) : '-')).Trim('-');

    /// <summary>Returns the name of the body that the camera follows, with its network id in a shared run.</summary>
    public static string TargetLabel()
    {
        var camera = Find.First<ThirdPersonCamera>();
        return camera != null && camera.Target != null ? $"{camera.Target.Name}/{RoguelikeNetworkManager.IdOf(camera.Target)}" : "none/0";
    }

    /// <summary>Reads the markers: texts that cause a picture when they appear in the log, some frames later if they say so.</summary>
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

    /// <summary>Requests a picture if a line of the log has one of the markers.</summary>
    public void MaybeShoot(string line)
    {
        if (requestedLabel is not null || markers.Count == 0 || Clock.RealNow < nextMarkerAt) return;
        foreach (var (text, delay) in markers)
        {
            if (!line.Contains(text, StringComparison.OrdinalIgnoreCase)) continue;
            (requestedLabel, framesUntilRequested, nextMarkerAt) = (text, delay, Clock.RealNow + MarkerPause);
            return;
        }
    }

    /// <summary>Takes the picture that a marker requested, once its frame has come.</summary>
    public void ShootRequested()
    {
        if (requestedLabel is not { } label || framesUntilRequested-- >= 1) return;
        requestedLabel = null;
        Shoot(label);
    }

    /// <summary>Saves this frame with its interface, as soon as it is finished.</summary>
    public void Shoot(string? label = null)
    {
        // A soak run needs no pictures, and drawing one can delay it for seconds.
        if (!Platform.Current.HasGraphics || Switches.Soak.IsSet) return;
        var isTrueCapture = TrueCapture;
        var name = (isTrueCapture ? "true" : "") + (label is null
            ? $"{(isTrueCapture ? "_" : "shot_")}{Index:D3}_{driver.RunTime:F0}s.png"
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
            var path = Path.Combine(driver.OutputDirectory, name);
            if (picture.Width == UsualWidth || TrueCapture || Switches.ShotNative.On || Switches.Screen.IsSet) ImageFile.Save(picture, path);
            else
            {
                using var resized = ImageFile.Resized(picture, UsualWidth);
                ImageFile.Save(resized, path);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            Log.Warning($"[RoguelikeHarness] screenshot failed: {error.Message}");
            yield break;
        }
        driver.Report.Screenshots.Add(name);
        if (TrueCapture) driver.LogEvent($"true-frame shot -> {name}");
        else if (label is not null && Camera.Main is var main && main != null) driver.LogEvent($"aimed shot -> {name} ({Describe(main)})");
    }

    private static string Describe(Camera camera)
    {
        var (position, angles) = (camera.Transform.Position, camera.Transform.Rotation.Euler());
        return $"camera at ({position.X:F0}, {position.Y:F0}, {position.Z:F0}), yaw {angles.Y:F0}, pitch {angles.X:F0}, fov {camera.FieldOfView:F0}";
    }
}
