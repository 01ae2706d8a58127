-- The prices of the auction house. The server counts the same way.

-- The fee for a sale or an order, in coins.
function GetAuctionPickupCostMoney(count, price)
    if price == 0 then return 0 end
    return math.floor(price / 50) + math.ceil(count / 10)
end

-- Lollipops for further sale slots: each costs five more than the one before.
function get_add_pickup_num_cost_bbtang(bought, more)
    return 5 * (more * bought + more * (more + 1) / 2)
end
