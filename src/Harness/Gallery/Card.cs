using System.Numerics;

namespace Harness.Gallery;

/// <summary>
/// White above and red below. However coarsely it is drawn, and with its foot cut off, as happens to the world of a battle, it must look
/// the same and be found by the pointer at the same place.
/// </summary>
internal sealed class Card : Component
{
    private const int Layer = 31;

    /// <summary>Where it is looked at, as shares of the picture's height: once in each half, and above every cut.</summary>
    private const float Upper = .65f, Lower = .4f;

    private static readonly Colour Red = new(1, 0, 0);

    private Camera view = null!;
    private bool done;

    public static void Show(Meadow meadow)
    {
        var card = new SceneObject("Card").Add<Card>();
        Judge.Await(20, () => card.done ? null : "the card wasn't seen in every size");
    }

    protected override void OnCreate()
    {
        Paint(1.5f, Colour.White);
        Paint(-1.5f, Red);
        view = new SceneObject("Eye").Add<Camera>();
        view.Transform.Position = new(0, 0, -5);
        (view.Orthographic, view.HalfHeight, view.Layers, view.Depth) = (true, 3, 1u << Layer, 10);
        (view.Clear, view.Background, view.Effects) = (ClearMode.Colour, new(0, 0, 1), false);
        Run(Try());
    }

    private void Paint(float height, Colour colour)
    {
        SceneObject half = new("Half", Transform) { Layer = Layer };
        half.Transform.Place(new(0, height, 0), Quaternion.Identity);
        half.Transform.LocalScale = new(100, 3, 1);
        var paint = half.Add<SpriteRenderer>();
        (paint.Sprite, paint.Colour) = (new(Texture.White) { PixelsPerUnit = 1 }, colour);
    }

    private IEnumerator<Wait> Try()
    {
        yield return Wait.Frame;
        var spot = new Vector2(Screen.Width, Screen.Height) * new Vector2(.5f, Upper);
        var pointed = view.ScreenToRay(spot);
        foreach (var cut in new[] { 0, .3f, 0 })
            foreach (var scale in new[] { 1, .7f, .5f })
            {
                (view.Scale, view.LowerCut) = (scale, cut);
                yield return Wait.Frame;
                yield return Wait.EndOfFrame;
                using var picture = Screenshot.Take();
                var (above, below) = (At(picture!, Upper), At(picture!, Lower));
                if (!IsLike(above, Colour.White) || !IsLike(below, Red))
                    Log.Error($"At {scale:0.0} of its size, with {cut:0.0} cut off, {above} stands above {below}.");
                var now = view.ScreenToRay(spot);
                if (now != pointed) Log.Error($"At {scale:0.0} of its size one points at {now}, not at {pointed}.");
            }
        done = true;
    }

    private static Colour At(Texture picture, float height)
    {
        var pixel = 4 * ((int)(height * picture.Height) * picture.Width + picture.Width / 2);
        return new(picture.Pixels[pixel] / 255f, picture.Pixels[pixel + 1] / 255f, picture.Pixels[pixel + 2] / 255f);
    }

    private static bool IsLike(Colour seen, Colour painted) =>
        MathF.Max(MathF.Abs(seen.R - painted.R), MathF.Max(MathF.Abs(seen.G - painted.G), MathF.Abs(seen.B - painted.B))) < .03f;
}
