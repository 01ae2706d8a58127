-- How the six parts grow when they are strengthened. The server reckons the same way.
local TOP_LEVEL = 100
local GAIN = { [1] = 3, [3] = 2, [4] = 20, [5] = 1, [7] = 10, [8] = 5 } -- by part, for each level

-- 0 where there is no further level.
function get_max_exp_by_equip_pos(part, level)
    if not GAIN[part] or level >= TOP_LEVEL then return 0 end
    return 100 + 20 * level
end

function get_attr_value_by_equip_pos(part, level)
    return (GAIN[part] or 0) * level
end
