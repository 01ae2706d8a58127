#pragma once

namespace engine::java {

/// As the platform's SDK counts them.
enum class PaymentResult { Paid = 1, Failed = 2, Cancelled = 3 };

/// The desktop's payment service, in which no money moves: it tells the stand-in server on this machine what a role has
/// bought, at the port that the environment variable PELK_PAYMENT_PORT names. Cancelled without one. It waits a few
/// seconds at most.
[[nodiscard]] PaymentResult payAtStandIn(long role, long product);

}  // namespace engine::java
