#pragma once

#include <string>

/// Who must accept the terms of service, and who must be asked before any notification. The device's country decides.
namespace game::AccountTerms {

/// In lower case; empty when the device names none.
std::string GetCountryCode();
bool MustAgreedTerms();
bool MustAgreedPush();

bool HasAgreedTerms();
void SetAgreedTerms(bool isAgree);
/// Shows the terms to a player who must accept them and hasn't yet.
void OnTermsOfService();

} // namespace game::AccountTerms
