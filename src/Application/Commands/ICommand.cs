namespace Application.Commands;

/// <summary>Something that a player or the program asks for. A command only carries values.</summary>
public interface ICommand;
