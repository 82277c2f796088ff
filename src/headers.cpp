// Gives the precompiled library headers a home.
