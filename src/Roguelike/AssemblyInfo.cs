using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Roguelike.Tests")]
[assembly: InternalsVisibleTo("Harness")]
