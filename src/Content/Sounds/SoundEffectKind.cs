namespace Content.Sounds;

/// <summary>What a sound tells the player, from the commonplace to the call that must not be missed.</summary>
public enum SoundEffectKind { Default, Death, Sword, Arrow, TowerDamage, Explosion, Wave, Boss, Horn }
