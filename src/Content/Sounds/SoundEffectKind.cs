namespace Content.Sounds;

/// <summary>What a sound tells the player, from the commonplace to the call that he must not miss.</summary>
public enum SoundEffectKind { Default, Death, Sword, Arrow, TowerDamage, Explosion, Wave, Boss, Horn }
