using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Engine.Tests")]
[assembly: InternalsVisibleTo("Content.Tests")]
[assembly: InternalsVisibleTo("Engine.Desktop")]
[assembly: InternalsVisibleTo("Roguelike.Tests")]
[assembly: InternalsVisibleTo("Battlefield.Tests")]
[assembly: InternalsVisibleTo("bench")]
