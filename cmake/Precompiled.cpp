// The object that holds a precompiled header needs a source file of its own.
