namespace Roguelike.Feel;

public sealed partial class DamagePopup
{
    /// <summary>Shares of the view's height between which texts stay: above the hero, and below the wave's banner.</summary>
    private const float BandBottom = .3f, BandTop = .6f;

    /// <summary>Share of the view's width that texts keep free at each side.</summary>
    private const float BandSide = .03f;

    /// <summary>Share of the view's height at which numbers have faded out, and the share below it over which they fade.</summary>
    private const float NumberTop = .88f, NumberFade = .06f;

    /// <summary>Factor for the distance at which a text evades another popup, so that rounding doesn't leave them in touch.</summary>
    private const float Clearance = 1.01f;

    /// <summary>Metres in front of the camera below which a popup has no place on the screen.</summary>
    private const float MinCameraDistance = .1f;

    private static readonly Colour ShadowColour = new(.08f, .05f, .04f, .85f);

    /// <summary>Last frame in which the popups were moved.</summary>
    private static int movedFrame = -1;

    /// <summary>The first popup whose turn it is moves all of them, since each text evades the places of the others.</summary>
    protected override void OnLateUpdate()
    {
        if (movedFrame == Clock.Frame) return;
        movedFrame = Clock.Frame;
        for (var i = Live.Count - 1; i >= 0; i--) Live[i].GrowOlder();
        var view = Camera.Main;
        // Texts evade numbers and older texts.
        foreach (var popup in Live)
            if (popup.isNumber) popup.Float(view);
        foreach (var popup in Live)
            if (!popup.isNumber) popup.Float(view);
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
        place += drift * Clock.Delta;
        Transform.Position = isNumber || view == null ? place : OnScreen(view, place);
        var topFade = 1f;
        if (view != null)
        {
            Transform.Rotation = view.Transform.Rotation;
            if (isNumber) topFade = Math.Clamp((NumberTop - view.WorldToViewport(Transform.Position).Y) / NumberFade, 0, 1);
        }
        Resize(view);
        var progress = age / lifetime;
        var alpha = topFade * (progress < FadeStartShare ? 1 : 1 - (progress - FadeStartShare) / (1 - FadeStartShare));
        text.Colour = colour with { A = alpha };
        shadow.Colour = ShadowColour.Faded(alpha);
    }

    /// <summary>Returns half of a popup's width and height as shares of the view.</summary>
    private static Vector2 HalfSize(Camera view, DamagePopup popup, Vector3 spot)
    {
        var extents = popup.text.Bounds.Extents;
        Vector3 right = view.Transform.Right, up = view.Transform.Up;
        var corner = view.WorldToViewport(PlaceInWorld(view, spot) + right * HalfExtent(right) + up * HalfExtent(up));
        return new(MathF.Abs(corner.X - spot.X), MathF.Abs(corner.Y - spot.Y));

        float HalfExtent(Vector3 axis) => Vector3.Dot(Vector3.Abs(axis), extents);
    }

    /// <summary>Returns the place in the world behind a spot of the view, at the depth of its third coordinate.</summary>
    private static Vector3 PlaceInWorld(Camera view, Vector3 spot)
    {
        var ray = view.ViewportToRay(new(spot.X, spot.Y));
        var (origin, forward) = (view.Transform.Position, view.Transform.Forward);
        return ray.At((spot.Z - Vector3.Dot(ray.Origin - origin, forward)) / Vector3.Dot(ray.Direction, forward));
    }

    /// <summary>Returns the place for a text that keeps it inside its area of the view, and clear of numbers and older texts.</summary>
    private Vector3 OnScreen(Camera view, Vector3 world)
    {
        var spot = view.WorldToViewport(world);
        restHeight = spot.Y;
        if (spot.Z <= MinCameraDistance) return world;
        var halfSize = HalfSize(view, this, spot);
        spot.X = Within(spot.X, halfSize.X + BandSide, 1 - BandSide - halfSize.X);
        // A text that made room for its first, larger letters would jump as they shrink.
        halfSize /= pop;
        var ownHeight = spot.Y = Within(spot.Y, halfSize.Y + BandBottom, BandTop - halfSize.Y);
        // It stays where it has evaded others, since it would hop back whenever a number vanishes.
        spot.Y = Within(ownHeight + evaded, halfSize.Y + BandBottom, BandTop - halfSize.Y);
        var height = ClearHeight(view, spot, halfSize, 1);
        if (height + halfSize.Y > BandTop) height = ClearHeight(view, spot, halfSize, -1);
        // In a large fight numbers may leave no room. The text then covers some of them, but no other text, and may stand higher.
        var lowest = halfSize.Y + BandBottom;
        if (height < lowest) height = ClearHeight(view, spot with { Y = lowest }, halfSize, 1, evadesNumbers: false);
        (evaded, restHeight) = (height - ownHeight, height);
        return PlaceInWorld(view, spot with { Y = ownHeight + pop * evaded });

        static float Within(float value, float low, float high) => Math.Clamp(value, low, MathF.Max(low, high));
    }

    /// <summary>
    /// Returns the nearest height above or below a spot of the view at which this text covers no older text, and no number if it evades
    /// those as well. Whatever it evades may move it onto the next one, so it goes on in the same direction.
    /// </summary>
    private float ClearHeight(Camera view, Vector3 spot, Vector2 halfSize, int direction, bool evadesNumbers = true)
    {
        while (FindCovered(view, spot, halfSize, evadesNumbers) is var (height, gap)) spot.Y = height + direction * Clearance * gap;
        return spot.Y;
    }

    /// <summary>Returns the height of a popup that this text would cover at a spot of the view, and the least distance between the two.</summary>
    private (float Height, float Gap)? FindCovered(Camera view, Vector3 spot, Vector2 halfSize, bool evadesNumbers)
    {
        // The list runs from old to new, so the texts before this one are older.
        var isOlder = true;
        foreach (var other in Live)
        {
            isOlder &= other != this;
            if (other.isNumber ? !evadesNumbers : !isOlder) continue;
            var otherSpot = view.WorldToViewport(other.Transform.Position);
            if (otherSpot.Z <= MinCameraDistance) continue;
            if (!other.isNumber) otherSpot.Y = other.restHeight;
            var minGap = halfSize + HalfSize(view, other, otherSpot) / other.pop;
            if (MathF.Abs(spot.X - otherSpot.X) < minGap.X && MathF.Abs(spot.Y - otherSpot.Y) < minGap.Y) return (otherSpot.Y, minGap.Y);
        }
        return null;
    }

    /// <summary>Sets the size: larger at first, and about the same on the screen at any distance below seven metres.</summary>
    private void Resize(Camera? view)
    {
        var distanceScale = view == null ? 1 : Math.Clamp(Vector3.Distance(view.Transform.Position, Transform.Position) / 7, .05f, 1);
        var popShare = 1 - Math.Clamp(age / PopSeconds, 0, 1);
        pop = 1 + PopScale * popShare * popShare;
        text.CharacterSize = shadow.CharacterSize = distanceScale * size * pop;
        // The shadow's distance shrinks with the letters, so that it stays behind them when the camera comes close.
        shadow.Transform.LocalPosition = distanceScale * ShadowOffset;
    }
}
