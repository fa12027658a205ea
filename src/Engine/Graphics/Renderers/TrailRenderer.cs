using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Draws the band that a moving object leaves behind. Width and colours run from the object to the oldest end.</summary>
[Order(32750)]   // after everything that moves the object
public sealed class TrailRenderer : BatchRenderer
{
    private readonly List<(Vector3 Place, double Born)> path = [];
    private Ribbon.Knot[] knots = [];
    private bool hasLeftPoints;

    /// <summary>Seconds that a point of the trail stays.</summary>
    public float Seconds { get; set; } = 1;

    /// <summary>Metres that the object must move before it leaves another point.</summary>
    public float LeastStep { get; set; } = .1f;

    public Curve Width { get; set; } = Curve.One;

    public Gradient Colours { get; set; } = Gradient.White;

    /// <summary>Whether the object leaves new points; the old ones fade either way.</summary>
    public bool Emitting { get; set; } = true;

    /// <summary>Whether the object is destroyed once its trail has faded.</summary>
    public bool DestroysWhenFaded { get; set; }

    public int Count => path.Count;

    public override Bounds Bounds
    {
        get
        {
            var bounds = Emitting ? default(Bounds).With(Transform.Position) : default;
            foreach (var (place, _) in path) bounds = bounds.With(place);
            return bounds.Grown(Width.At(0) / 2);
        }
    }

    /// <summary>Adds a point by hand.</summary>
    public void Add(Vector3 place) => path.Add((place, Clock.Now));

    protected override void OnLateUpdate()
    {
        var old = 0;
        while (old < path.Count && path[old].Born + Seconds < Clock.Now) old++;
        path.RemoveRange(0, old);
        var here = Transform.Position;
        if (Emitting && (path.Count == 0 || Vector3.Distance(path[^1].Place, here) >= LeastStep)) Add(here);
        hasLeftPoints |= path.Count > 0;
        if (DestroysWhenFaded && hasLeftPoints && path.Count == 0) Owner.Destroy();
    }

    protected internal override void Fill(Camera view, BatchBuffer corners)
    {
        if (path.Count == 0) return;
        if (knots.Length < path.Count + 1) knots = new Ribbon.Knot[(path.Count + 1) * 2];
        var count = 0;
        var head = Transform.Position;
        if (Emitting && head != path[^1].Place) knots[count++] = Knot(head, Clock.Now);
        for (var i = path.Count - 1; i >= 0; i--) knots[count++] = Knot(path[i].Place, path[i].Born);
        Ribbon.Fill(knots.AsSpan(0, count), view, corners, closed: false, default, roundness: 0);

        Ribbon.Knot Knot(Vector3 place, double born)
        {
            var age = Math.Clamp((float)(Clock.Now - born) / Seconds, 0, 1);
            return new(place, Width.At(age), Colours.At(age), age);
        }
    }
}
