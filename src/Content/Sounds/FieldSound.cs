namespace Content.Sounds;

/// <summary>Sound of the battlefield, and its place in the mix.</summary>
/// <param name="Trim">Decibels by which it is louder than others of its kind; below 0 it is quieter.</param>
/// <param name="CrowdSlot">Slot that takes over when a whole rank acts at once.</param>
public sealed record FieldSound(SoundEffectKind Kind, float Trim, Recipe Recipe, string? CrowdSlot = null);
