using System.Numerics;

namespace Engine.Physics;

/// <summary>A convex shape around its own place.</summary>
internal interface IShape
{
    /// <summary>Returns the gap to a line, given by its middle and the way from there to one of its ends.</summary>
    Gap Near(Vector3 centre, Vector3 half);
}
