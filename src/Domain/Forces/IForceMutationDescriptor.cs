namespace Domain.Forces;

/// <summary>Tells players which mutation a force carries, in English.</summary>
public interface IForceMutationDescriptor
{
    string MutationName { get; }

    string MutationDescription { get; }
}
