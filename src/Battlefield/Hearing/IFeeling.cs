namespace Battlefield.Hearing;

/// <summary>A body or a building that shows what happens to it.</summary>
public interface IFeeling
{
    void Feel(in Sensation what);
}
