global using Dravo.Rules;
global using Dravo.Server.Endpoints;
