namespace Roguelike.Feel;

public sealed partial class DamagePopup
{
    /// <summary>Shares of the view's height between which texts stay: above the hero, and below the wave's banner.</summary>
    private const float BandBottom = .3f, BandTop = .6f;

    /// <summary>Share of the view's width that texts keep free at each side.</summary>
    private const float BandSide = .03f;

    /// <summary>Share of the view's height at which numbers have faded out, and the share below it over which they fade.</summary>
    private const float NumberTop = .88f, NumberFade = .06f;

    /// <summary>Lines from a text to the next popup. A little more than one, since new letters are larger.</summary>
    private const float Clearance = 1.2f;

    /// <summary>Metres in front of the camera below which a popup has no place on the screen.</summary>
    private const float MinCameraDistance = .1f;

    private static readonly Colour ShadowColour = new(.08f, .05f, .04f, .85f);

    /// <summary>Places in the view that popups have taken in this frame, as shares of it.</summary>
    private static readonly List<(Vector2 Middle, Vector2 HalfSize, bool IsNumber)> Taken = [];

    /// <summary>Last frame in which the popups were moved.</summary>
    private static int movedFrame = -1;

    /// <summary>The first popup whose turn it is moves all of them, since texts evade the places of numbers and older texts.</summary>
    protected override void OnLateUpdate()
    {
        if (movedFrame == Clock.Frame) return;
        movedFrame = Clock.Frame;
        for (var i = Live.Count - 1; i >= 0; i--) Live[i].GrowOlder();
        Taken.Clear();
        var view = Camera.Main;
        foreach (var popup in Live)
            if (popup.isNumber) popup.Float(view);
        foreach (var popup in Live)
            if (!popup.isNumber) popup.Float(view);
    }

    /// <summary>Returns the nearest height above or below at which a text covers no other, and no number if it evades those as well.</summary>
    private static float FindClearHeight(Vector2 middle, Vector2 halfSize, int direction, bool evadesNumbers = true)
    {
        for (var i = 0; i < Taken.Count; i++)
        {
            var other = Taken[i];
            var gap = new Vector2(1, Clearance) * (halfSize + other.HalfSize);
            if (other.IsNumber && !evadesNumbers) continue;
            if (MathF.Abs(middle.X - other.Middle.X) >= gap.X || MathF.Abs(middle.Y - other.Middle.Y) >= gap.Y) continue;
            // A hair more, so that rounding doesn't leave them in touch. There it may cover one that wasn't in its way before.
            middle.Y = other.Middle.Y + direction * (gap.Y + .001f);
            i = -1;
        }
        return middle.Y;
    }

    private void GrowOlder()
    {
        age += Clock.Delta;
        if (age < lifetime) return;
        Live.Remove(this);
        Owner.SetActive(false);
        Pool.Push(this);
    }

    private void Float(Camera? view)
    {
        Transform.Position += drift * Clock.Delta;
        var topFade = 1f;
        if (view != null)
        {
            Transform.Rotation = view.Transform.Rotation;
            TakePlace(view);
            if (isNumber) topFade = Math.Clamp((NumberTop - view.WorldToViewport(Transform.Position).Y) / NumberFade, 0, 1);
        }
        Resize(view);
        var progress = age / lifetime;
        var alpha = topFade * (progress < FadeStartShare ? 1 : 1 - (progress - FadeStartShare) / (1 - FadeStartShare));
        text.Colour = colour with { A = alpha };
        shadow.Colour = ShadowColour.Faded(alpha);
    }

    /// <summary>Takes a place in the view. A text first moves into its area, and away from the places of others, and floats on from there.</summary>
    private void TakePlace(Camera view)
    {
        var spot = view.WorldToViewport(Transform.Position);
        if (spot.Z <= MinCameraDistance) return;
        var viewSize = view.SizeAt(spot.Z);
        var halfSize = text.Size / viewSize / 2;
        Vector2 middle = new(spot.X, spot.Y);
        if (!isNumber)
        {
            var (lowest, highest) = (BandBottom + halfSize.Y, BandTop - halfSize.Y);
            middle = new(Within(spot.X, BandSide + halfSize.X, 1 - BandSide - halfSize.X), Within(spot.Y, lowest, highest));
            var height = FindClearHeight(middle, halfSize, 1);
            if (height > highest) height = FindClearHeight(middle, halfSize, -1);
            // In a large fight numbers may leave no room. The text then covers some of them, but no other text, and may stand higher.
            if (height < lowest) height = FindClearHeight(middle with { Y = lowest }, halfSize, 1, evadesNumbers: false);
            middle.Y = height;
            var shift = (middle - new Vector2(spot.X, spot.Y)) * viewSize;
            Transform.Position += shift.X * view.Transform.Right + shift.Y * view.Transform.Up;
        }
        Taken.Add((middle, halfSize, isNumber));

        static float Within(float value, float low, float high) => Math.Clamp(value, low, MathF.Max(low, high));
    }

    /// <summary>Sets the size: larger at first, and about the same on the screen at any distance below seven metres.</summary>
    private void Resize(Camera? view)
    {
        var distanceScale = view == null ? 1 : Math.Clamp(Vector3.Distance(view.Transform.Position, Transform.Position) / 7, .05f, 1);
        var popShare = 1 - Math.Clamp(age / PopSeconds, 0, 1);
        Transform.LocalScale = new(1 + PopScale * popShare * popShare);
        text.CharacterSize = shadow.CharacterSize = distanceScale * size;
        // The shadow's distance shrinks with the letters, so that it stays behind them when the camera comes close.
        shadow.Transform.LocalPosition = distanceScale * ShadowOffset;
    }
}
