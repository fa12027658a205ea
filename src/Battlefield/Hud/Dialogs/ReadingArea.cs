namespace Battlefield.Hud;

/// <summary>Finds the largest free rectangle between areas that are taken. Of equal ones it takes the one nearest to the upper right.</summary>
public static class ReadingArea
{
    private const float Touching = .001f;

    public readonly record struct Area(float X, float Y, float Width, float Height)
    {
        public float Right => X + Width;

        public float Top => Y + Height;
    }

    public static Area Find(Area frame, IReadOnlyList<Area> taken, float gap, Vector2 least, Vector2 most)
    {
        Area best = default;
        for (var l = -1; l < taken.Count; l++)
            for (var r = -1; r < taken.Count; r++)
            {
                var left = l < 0 ? frame.X : MathF.Max(frame.X, taken[l].Right + gap);
                var right = r < 0 ? frame.Right : MathF.Min(frame.Right, taken[r].X - gap);
                left = MathF.Max(left, right - most.X);
                if (right - left < least.X) continue;
                for (var b = -1; b < taken.Count; b++)
                {
                    var bottom = b < 0 ? frame.Y : MathF.Max(frame.Y, taken[b].Top + gap);
                    var top = TopAbove(bottom, left, right);
                    var height = MathF.Min(top - bottom, most.Y);
                    Area found = new(left, top - height, right - left, height);
                    if (height >= least.Y && Better(found)) best = found;
                }
            }
        return best;

        float TopAbove(float bottom, float left, float right)
        {
            var top = frame.Top;
            for (var i = 0; i < taken.Count; i++)
            {
                var other = taken[i];
                var aside = other.Right + gap <= left + Touching || other.X - gap >= right - Touching;
                if (!aside && other.Top + gap > bottom + Touching) top = MathF.Min(top, other.Y - gap);
            }
            return top;
        }

        bool Better(Area found)
        {
            float area = found.Width * found.Height, known = best.Width * best.Height;
            if (!Alike(area, known)) return area > known;
            return Alike(found.Right, best.Right) ? found.Top > best.Top : found.Right > best.Right;
        }

        static bool Alike(float a, float b) => MathF.Abs(a - b) <= 1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b));
    }
}
