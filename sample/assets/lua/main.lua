-- Runs once, at launch. What all scripts share stands here.

-- The version of the scripts that an update has brought.
function scriptVersion()
    return 1
end
