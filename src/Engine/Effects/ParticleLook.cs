namespace Engine.Effects;

/// <summary>How particles are drawn.</summary>
public enum ParticleLook
{
    /// <summary>Upright in the picture, whatever the camera looks at.</summary>
    FacingView,

    /// <summary>Drawn out along their way.</summary>
    Stretched,

    /// <summary>Lying on the ground, the top of the picture pointing forward.</summary>
    Flat,

    /// <summary>Rocking on its way down like a leaf, and lying flat once it is on the floor.</summary>
    Rocking,

    /// <summary>As a solid body.</summary>
    Mesh,
}
