// Makes the precompiled header that all folders share.
