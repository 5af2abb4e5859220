global using Dravo.Rules;
