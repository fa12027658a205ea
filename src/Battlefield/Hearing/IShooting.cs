namespace Battlefield.Hearing;

/// <summary>Somebody whose shots sound like something else than a bow.</summary>
public interface IShooting
{
    /// <summary>The sounds that his shots have.</summary>
    string Shots { get; }
}
