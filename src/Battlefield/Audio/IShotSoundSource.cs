namespace Battlefield.Audio;

/// <summary>A shooter whose shots don't sound like those of a bow.</summary>
public interface IShotSoundSource
{
    /// <summary>Name of the sound that the shots have.</summary>
    string Shots { get; }
}
