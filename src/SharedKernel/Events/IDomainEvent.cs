namespace SharedKernel.Events;

/// <summary>Marks a record of something that happened in the rules.</summary>
public interface IDomainEvent;
