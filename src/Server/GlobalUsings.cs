global using Dravo.Rules;
global using Dravo.Server.Content;
global using Dravo.Server.Contests;
global using Dravo.Server.Endpoints;
global using Dravo.Server.Features;
global using Dravo.Server.Players;
