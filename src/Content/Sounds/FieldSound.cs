namespace Content.Sounds;

/// <summary>One sound of the battlefield and its place in the mix.</summary>
/// <param name="Trim">Decibels below what its kind is played at.</param>
/// <param name="Many">The slot that takes over when a whole rank acts at once.</param>
public sealed record FieldSound(SoundEffectKind Kind, float Trim, Recipe Recipe, string? Many = null);
