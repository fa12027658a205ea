namespace Battlefield.Hud;

/// <summary>Finds the largest free rectangle between areas that are taken. Of equal ones it takes the one nearest to the upper right.</summary>
public static class ReadingArea
{
    /// <summary>Overlap up to which two areas only touch.</summary>
    private const float Tolerance = .001f;

    public readonly record struct Area(float X, float Y, float Width, float Height)
    {
        public float Right => X + Width;

        public float Top => Y + Height;
    }

    /// <summary>Returns the rectangle, or an empty one if there is no room.</summary>
    /// <param name="frame">Area in which the rectangle lies.</param>
    /// <param name="gap">Free space between the rectangle and the areas that are taken.</param>
    public static Area Find(Area frame, IReadOnlyList<Area> taken, float gap, Vector2 minSize, Vector2 maxSize)
    {
        Area best = default;
        // At the left, at the right and below, the rectangle reaches to a taken area or, for -1, to the frame.
        for (var leftOne = -1; leftOne < taken.Count; leftOne++)
            for (var rightOne = -1; rightOne < taken.Count; rightOne++)
            {
                var left = leftOne < 0 ? frame.X : MathF.Max(frame.X, taken[leftOne].Right + gap);
                var right = rightOne < 0 ? frame.Right : MathF.Min(frame.Right, taken[rightOne].X - gap);
                left = MathF.Max(left, right - maxSize.X);
                if (right - left < minSize.X) continue;
                for (var lowerOne = -1; lowerOne < taken.Count; lowerOne++)
                {
                    var bottom = lowerOne < 0 ? frame.Y : MathF.Max(frame.Y, taken[lowerOne].Top + gap);
                    var top = TopAbove(bottom, left, right);
                    var height = MathF.Min(top - bottom, maxSize.Y);
                    Area found = new(left, top - height, right - left, height);
                    if (height >= minSize.Y && IsBetter(found)) best = found;
                }
            }
        return best;

        float TopAbove(float bottom, float left, float right)
        {
            var top = frame.Top;
            for (var i = 0; i < taken.Count; i++)
            {
                var other = taken[i];
                var isBeside = other.Right + gap <= left + Tolerance || other.X - gap >= right - Tolerance;
                if (!isBeside && other.Top + gap > bottom + Tolerance) top = MathF.Min(top, other.Y - gap);
            }
            return top;
        }

        bool IsBetter(Area found)
        {
            float area = found.Width * found.Height, bestArea = best.Width * best.Height;
            if (!AreEqual(area, bestArea)) return area > bestArea;
            return AreEqual(found.Right, best.Right) ? found.Top > best.Top : found.Right > best.Right;
        }

        static bool AreEqual(float a, float b) => MathF.Abs(a - b) <= 1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b));
    }
}
