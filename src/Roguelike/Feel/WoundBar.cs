namespace Roguelike.Feel;

/// <summary>How much health a wounded foe has left, over his head. Who is unhurt or dead shows none.</summary>
public sealed class WoundBar : Component
{
    private const float Width = .9f, Height = .1f, Rim = .025f, Above = 2.25f;

    private static readonly Colour Frame = new(.07f, .06f, .05f, .8f), Blood = new(.72f, .13f, .1f);

    private static Material? back, front;

    private HealthComponent? health;
    private Transform bar = null!, fill = null!;

    /// <summary>Hangs one over a body of whatever size.</summary>
    public static SceneObject HangOver(SceneObject body)
    {
        SceneObject hook = new("HealthBar", body.Transform);
        hook.Transform.LocalPosition = new(0, Above, 0);
        // A giant's is broader than a man's, but not as much as he is.
        hook.Transform.LocalScale = new(1 / MathF.Sqrt(body.Transform.LocalScale.X));
        hook.Add<WoundBar>();
        hook.Add<HealthBarFader>();
        return hook;
    }

    protected override void OnCreate()
    {
        health = Owner.GetInParents<HealthComponent>();
        bar = new SceneObject("Bar", Transform).Transform;
        // One lies upon the other however they stand to the eye.
        back ??= new(Shader.Find("Sprites/Default"));
        front ??= new(back) { Queue = back.Queue + 1 };
        Strip("Frame", back, Frame).LocalScale = new(Width + 2 * Rim, Height + 2 * Rim, 1);
        fill = Strip("Fill", front, Blood);
        bar.Owner.SetActive(false);

        Transform Strip(string name, Material paint, Colour colour)
        {
            var strip = new SceneObject(name, bar).Add<SpriteRenderer>();
            strip.Material = paint;
            strip.Sprite = new(Texture.White, new(0, 0, Texture.White.Width, Texture.White.Height), new(.5f), Texture.White.Width);
            strip.Colour = colour;
            return strip.Transform;
        }
    }

    protected override void OnLateUpdate()
    {
        if (health == null) return;
        var left = health.NormalizedHealth;
        var shows = left is > 0 and < 1;
        if (bar.Owner.ActiveSelf != shows) bar.Owner.SetActive(shows);
        var view = Camera.Main;
        if (!shows || view == null) return;
        bar.Rotation = view.Transform.Rotation;
        fill.LocalScale = new(Width * left, Height, 1);
        fill.LocalPosition = fill.LocalPosition with { X = -Width / 2 * (1 - left) };
    }
}
