namespace Engine.Effects;

/// <summary>Ways to draw particles.</summary>
public enum ParticleLook
{
    /// <summary>Upright in the picture, wherever the camera looks.</summary>
    FacingView,

    /// <summary>Stretched along the particle's way.</summary>
    Stretched,

    /// <summary>Lying on the ground, the top of the picture pointing forward.</summary>
    Flat,

    /// <summary>Rocking like a leaf on its way down, and lying flat once it is on the floor.</summary>
    Rocking,

    /// <summary>A solid mesh.</summary>
    Mesh,
}
