using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

public sealed partial class Camera
{
    private float? aspect;

    /// <summary>Width divided by height; that of the target or screen until it is set.</summary>
    public float Aspect
    {
        get => aspect ?? (Target is { } target ? (float)target.Width / target.Height : (float)Screen.Width / Screen.Height);
        set => aspect = value;
    }

    /// <summary>The matrix from the world to the camera's own space. The object's scale doesn't count.</summary>
    public Matrix4x4 View =>
        Matrix4x4.CreateTranslation(-Transform.Position)
        * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Transform.Rotation));

    /// <summary>The matrix from the camera's space to the picture: -1 to 1 across and up, 0 to 1 in depth.</summary>
    public Matrix4x4 Projection => Project(Aspect);

    public Matrix4x4 ViewProjection => View * Projection;

    /// <summary>Returns where a point is seen: 0 to 1 across and up, and metres ahead, which are 0 or less behind the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector4.Transform(new Vector4(point, 1), ViewProjection);
        var ahead = Vector3.Dot(point - Transform.Position, Transform.Forward);
        return new(seen.X / seen.W / 2 + .5f, seen.Y / seen.W / 2 + .5f, ahead);
    }

    /// <summary>Returns where a point is seen: in pixels from the lower left, and metres ahead, which are 0 or less behind the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point) => WorldToViewport(point) * new Vector3(PictureSize, 1);

    /// <summary>Returns the width and height in metres of what fills the picture at a distance ahead.</summary>
    public Vector2 SizeAt(float ahead)
    {
        var lens = Projection;
        return new Vector2(2 / lens.M11, 2 / lens.M22) * (Orthographic ? 1 : ahead);
    }

    public Ray ViewportToRay(Vector2 spot)
    {
        Matrix4x4.Invert(ViewProjection, out var toWorld);
        var position = spot * 2 - Vector2.One;
        var (near, far) = (Place(0), Place(1));
        return new(near, Vector3.Normalize(far - near));

        Vector3 Place(float depth)
        {
            var place = Vector4.Transform(new Vector4(position, depth, 1), toWorld);
            return new Vector3(place.X, place.Y, place.Z) / place.W;
        }
    }

    /// <summary>Returns the ray from the near plane through a pixel, counted from the lower left.</summary>
    public Ray ScreenToRay(Vector2 pixel) => ViewportToRay(pixel / PictureSize);

    public bool Sees(in Bounds box) => new Frustum(ViewProjection).Touches(box);

    /// <summary>Returns the projection for a picture of another shape, unless the aspect was set by hand.</summary>
    internal Matrix4x4 ProjectionFor(int width, int height) => Project(aspect ?? (float)width / height);

    private Matrix4x4 Project(float widthByHeight) => Orthographic
        ? Matrix4x4.CreateOrthographicLeftHanded(HalfHeight * 2 * widthByHeight, HalfHeight * 2, Near, Far)
        : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(FieldOfView * MathF.PI / 180, widthByHeight, Near, Far);

    private Vector2 PictureSize => Target is { } target ? new(target.Width, target.Height) : Screen.Size;
}
