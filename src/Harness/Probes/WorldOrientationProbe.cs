using System.Globalization;
using System.Numerics;
using Application;
using Engine.Canvas;

namespace Harness.Probes;

/// <summary>
/// Shows a card, white above and red below. At any resolution, and with its lower edge cut off as can happen to the world of a battle,
/// it must look the same, and a pointer must find it at the same place. <c>--varrow-world-orientation=FOLDER</c> photographs it in
/// twelve ways, and ends the program with 0 when all was well.
/// </summary>
public sealed class WorldOrientationProbe : Component
{
    private const string Argument = "--varrow-world-orientation=";
    private const int Layer = 31;

    /// <summary>Shares of the picture's height at which colours are compared: one in each half, and both above every cut.</summary>
    private const float Upper = .65f, Lower = .4f;

    private const float Patience = 2, SameColour = .03f, SamePlace = .001f;

    private static readonly Colour Red = new(1, 0, 0);

    private readonly OrientationResult result = new();
    private string directory = "";
    private Routine trial = null!;

    public static void Install()
    {
        if (!Platform.Current.IsDevelopment || new LaunchOptions(Platform.Current.Arguments).ValueAfter(Argument) is not { } folder) return;
        var probe = Game.Lasting.Add("WorldOrientationProbe").Add<WorldOrientationProbe>();
        probe.directory = Path.GetFullPath(folder);
        probe.trial = probe.Run(probe.Try());
    }

    /// <summary>Ends the program if the trial breaks off, so that no script waits for a verdict.</summary>
    protected override void OnUpdate()
    {
        if (trial.Failure is not null) Platform.Current.Quit(1);
    }

    private static Colour At(Texture picture, float height)
    {
        var pixel = 4 * ((int)MathF.Round(height * picture.Height) * picture.Width + picture.Width / 2);
        return new(picture.Pixels[pixel] / 255f, picture.Pixels[pixel + 1] / 255f, picture.Pixels[pixel + 2] / 255f);
    }

    private static float Difference(Colour a, Colour b) =>
        MathF.Max(MathF.Abs(a.R - b.R), MathF.Max(MathF.Abs(a.G - b.G), MathF.Abs(a.B - b.B)));

    private static bool IsNear(Vector3 a, Vector3 b) => Vector3.Distance(a, b) <= SamePlace;

    private IEnumerator<Wait> Try()
    {
        yield return Wait.RealSeconds(Patience);
        Directory.CreateDirectory(directory);
        Clock.Scale = 0;
        foreach (var other in Find.All<Camera>()) other.Enabled = false;
        foreach (var page in Find.All<CanvasRoot>()) page.Enabled = false;
        var view = Build();
        yield return Wait.Frame;

        var pointer = Screen.Size * new Vector2(.5f, Upper);
        var firstRay = view.ScreenToRay(pointer);
        (Colour Above, Colour Below)? firstColours = null;
        foreach (var crop in new[] { 0, .3f, 0 })
            foreach (var scale in new[] { 1, .7f, .5f, 1 })
            {
                (view.Scale, view.HiddenLowerShare) = (scale, crop);
                for (var i = 0; i < 3; i++)
                {
                    yield return Wait.Frame;
                    yield return Wait.EndOfFrame;
                }
                using var picture = Screenshot.Take() ?? throw new InvalidOperationException("Nothing is drawn in this process.");
                var (above, below) = (At(picture, Upper), At(picture, Lower));
                if (firstColours is null)
                {
                    firstColours = (above, below);
                    result.BaselineVisible = above.R > .5f && below.R > .5f && above.G - below.G > .2f;
                    result.Passed &= result.BaselineVisible;
                }
                var error = MathF.Max(Difference(above, firstColours.Value.Above), Difference(below, firstColours.Value.Below));
                yield return Wait.Frame;
                var ray = view.ScreenToRay(pointer);
                Note(new(
                    scale, crop, error, error < SameColour,
                    view.Target is null && IsNear(ray.Origin, firstRay.Origin) && IsNear(ray.Direction, firstRay.Direction)));
                ImageFile.Save(picture, Path.Combine(directory, string.Create(
                    CultureInfo.InvariantCulture, $"{result.Frames.Count:00}-scale-{scale:0.0}-crop-{crop:0.0}.png")));
            }
        File.WriteAllText(Path.Combine(directory, "result.json"), Json.Write(result, pretty: true));
        Log.Info($"World display orientation regression: {(result.Passed ? "PASS" : "FAIL")}");
        Platform.Current.Quit(result.Passed ? 0 : 1);
    }

    private void Note(OrientationResult.Frame frame)
    {
        result.Passed &= frame is { Upright: true, NativeInput: true };
        result.Frames.Add(frame);
    }

    private Camera Build()
    {
        Paint(1.5f, Colour.White);
        Paint(-1.5f, Red);
        // Code that looks for the main camera must find this one.
        var view = new SceneObject("Orientation camera", Transform) { Tag = Camera.MainTag }.Add<Camera>();
        view.Transform.Position = new(0, 0, -5);
        (view.Orthographic, view.HalfHeight, view.Layers) = (true, 3, 1u << Layer);
        (view.Clear, view.Background, view.Effects) = (ClearMode.Colour, new(0, 0, 1), false);
        return view;
    }

    private void Paint(float height, Colour colour)
    {
        SceneObject card = new("Half", Transform) { Layer = Layer };
        card.Transform.Place(new(0, height, 0), Quaternion.Identity);
        card.Transform.LocalScale = new(100, 3, 1);
        var paint = card.Add<SpriteRenderer>();
        (paint.Sprite, paint.Colour) = (new(Texture.White) { PixelsPerUnit = 1 }, colour);
    }
}
