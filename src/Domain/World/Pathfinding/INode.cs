namespace Domain.World.Pathfinding;

/// <summary>Something that can wait in a <see cref="MinHeap{T}"/>.</summary>
public interface INode
{
    float Weight { get; }
}
