namespace Battlefield.Land;

/// <summary>Settings of the camera in a battle, which looks north and down from a height over the ground.</summary>
public static class BattleLens
{
    /// <summary>
    /// Degrees by which the camera looks down, its vertical field of view in degrees on wide screens, and the nearest and farthest metres that it
    /// shows.
    /// </summary>
    public const float Pitch = 52, FieldOfView = 40, Near = 1, Far = 1000;

    /// <summary>Shadows must reach as far as the highest camera sees. Without graphics hardware, one coarse shadow map is enough.</summary>
    public static RenderQuality Quality => RenderSettings.IsSoftware ? new(1, 1, 130, 2048, true) { SoftShadows = false }
        : new(1, 3, 150, 2048, true);

    /// <summary>
    /// The variants of shaders that a battle needs only later, as in <see cref="Shader.DeferredVariants"/>. When the harness plays a battle, it
    /// reports those that are missing here.
    /// </summary>
    public static IReadOnlyList<string> LaterShaders { get; } =
    [
        "Varrow/GroundMark: INSTANCED SHINES", "Varrow/GroundMark: INSTANCED", "Varrow/GroundMark: SHINES", "FoundationStatus: INSTANCED",
        "Varrow/Openings: ", "Varrow/Openings: INSTANCED", "Varrow/Debris: ", "Varrow/Puffs: BURNS",
        "Varrow/Rubble: RISES LAMPLIT", "Varrow/Rubble: LAMPLIT", "Varrow/LocalLightField:", "Roguelike/Character: LAMPLIT",
        "Varrow/Crowd: INSTANCED SMOOTH LAMPLIT", "Varrow/Crowd: INSTANCED LAMPLIT",
        .. from form in (string[])(RenderSettings.IsSoftware ? ["INSTANCED LAMPLIT"] : ["INSTANCED LAMPLIT", "LAMPLIT"])
        from surface in (string[])[
            "Varrow/Cloth: ", "Valley/Foliage: RL_NO_DITHER ", "Valley/Masonry: RL_NO_DITHER ", "Valley/Masonry: TEXTURED RL_NO_DITHER ",
            "Valley/Tree: RL_NO_DITHER "]
        select surface + form,
    ];

    /// <summary>Points a camera at a place on the ground, from a height in metres above it.</summary>
    public static void Aim(Camera camera, Vector3 target, float height, float pitch = Pitch, float yaw = 0)
    {
        (camera.FieldOfView, camera.Near, camera.Far) = (FieldOfViewFor(Screen.Width / (float)Screen.Height), Near, Far);
        var transform = camera.Transform;
        transform.Rotation = Rotations.Euler(pitch, yaw, 0);
        transform.Position = target - transform.Forward * (height / MathF.Sin(pitch * Angles.ToRadians));
    }

    /// <summary>
    /// Returns the vertical field of view. It is larger on upright screens, so that they still show a tower and the road that leads
    /// there.
    /// </summary>
    private static float FieldOfViewFor(float aspect)
    {
        const float horizontalDegrees = 34, maxDegrees = 62;
        return Math.Clamp(2 * MathF.Atan(MathF.Tan(horizontalDegrees / 2 * Angles.ToRadians) / aspect) / Angles.ToRadians, FieldOfView, maxDegrees);
    }
}
