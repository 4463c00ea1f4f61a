/*
 * Draws the inputs for one person and hands each edit to the parent as a partial change, which the
 * parent merges into what it already holds. The entries themselves live in the parent; the only
 * state here is the text each field had when it was last left. Comparing the two decides whether
 * an error is shown.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Heading, TextInput } from "../../../components";
import { getFullName, type Named } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { MobileCarrierOption } from "../../../people/fields/MobileCarrierOption";
import type { MobileCarrier } from "../../../people/fields/types";
import { validateInputValue } from "../../../people/validation";
import { type Contact, getMissing } from "./contacts";

interface Props {
  readonly person: Named & Parameters<typeof getMissing>[0];
  readonly mobileCarriers: readonly MobileCarrier[];
  readonly contact: Contact;
  readonly onChange: (change: Contact) => void;
}

/** Fields for the contact details that a person lacks. An entry is checked once somebody leaves its field. */
export const ContactFields = ({ person, mobileCarriers, contact, onChange }: Props) => {
  const { email = "", phoneNumber = "", mobileCarrier } = contact;
  // Starts with the entries already made, so a wrong one is marked at once if the fields are
  // mounted again.
  const [left, setLeft] = useState({ email, phoneNumber });
  // Depends on the stored person and not on the entries, so a field doesn't vanish while somebody
  // types in it.
  const missing = getMissing(person);
  // If "ana" is left in the email field and fails the check, the error shows; typing "ana@"
  // differs from the text left, so it goes until the field is left again. An untouched field is
  // undefined in `contact` but "" in `left`, so it shows no error even after a blur.
  const isWrong = (field: "email" | "phoneNumber") =>
    contact[field] === left[field] && validateInputValue(field, left[field], {})[field] !== undefined;
  return (
    <View style={styles.person}>
      <Heading variant="subtitle1">{getFullName(person)}</Heading>
      {missing.email && (
        <TextInput
          label={t("Email")}
          value={email}
          inputMode="email"
          autoCapitalize="none"
          autoComplete="off"
          onChangeText={(text) => onChange({ email: text })}
          onBlur={() => setLeft((known) => ({ ...known, email }))}
          error={isWrong("email") ? t("Email address is invalid!") : undefined}
        />
      )}
      {missing.phone && (
        <>
          <TextInput
            label={t("Phone Number")}
            value={phoneNumber}
            inputMode="tel"
            autoComplete="off"
            onChangeText={(text) => onChange({ phoneNumber: text })}
            onBlur={() => setLeft((known) => ({ ...known, phoneNumber }))}
            error={isWrong("phoneNumber") ? t("Phone number is invalid!") : undefined}
          />
          <MobileCarrierOption
            title={t("Mobile Carrier")}
            value={mobileCarrier}
            mobileCarriers={mobileCarriers}
            onChange={(id) => onChange({ mobileCarrier: id })}
          />
        </>
      )}
    </View>
  );
};

const styles = StyleSheet.create({ person: { gap: 16 } });
