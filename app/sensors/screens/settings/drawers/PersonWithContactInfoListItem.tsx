/*
 * Draws one row with a person's avatar, full name, primary email and primary phone number. Where
 * an address is missing, a text in the error colour takes its place, so that a person who can't be
 * reached that way stands out.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../../../components";
import { getPersonPrimaryEmail, getPersonPrimaryPhoneNumber } from "../../../../core/text/contacts";
import { getFullName } from "../../../../core/text/names";
import { t } from "../../../../core/translator";
import { PersonAvatar } from "../../../../people/PersonAvatar";
import type { Recipient } from "../options/records";

interface Props {
  readonly person: Recipient;
}

/** A person with the addresses by which alerts reach them. */
export const PersonWithContactInfoListItem = ({ person }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // An empty string counts as missing, here and for the phone: the style and the text both test
  // for truthiness, so they can't disagree.
  const email = getPersonPrimaryEmail(person);
  const phone = getPersonPrimaryPhoneNumber(person);
  return (
    <View style={styles.row}>
      <PersonAvatar person={person} size={40} />
      <View style={styles.texts}>
        <Text variant="subtitle1">{getFullName(person)}</Text>
        <Text variant="body2" style={email ? styles.address : styles.missing}>
          {email || t("No email")}
        </Text>
        <Text variant="body2" style={phone ? styles.address : styles.missing}>
          {phone || t("No phone number")}
        </Text>
      </View>
    </View>
  );
};

/**
 * `flex: 1` with `minWidth: 0` gives the texts the room beside the avatar and lets them shrink to
 * fit it.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { flexDirection: "row", alignItems: "center", gap: 16, paddingHorizontal: 16, paddingVertical: 8 },
    texts: { flex: 1, minWidth: 0 },
    address: { color: colors.textMuted },
    missing: { color: colors.error },
  });
