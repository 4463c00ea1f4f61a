/*
 * Shows a person's picture, full name and, if there is one, primary phone number in a row. The
 * shared card styles come first, then the row layout and last the caller's style, so the caller
 * can override both.
 */
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { Text, useDynamicStyleSheet } from "../../components";
import { getPersonPrimaryPhoneNumber, type Reachable } from "../../core/text/contacts";
import { getFullName } from "../../core/text/names";
import { PersonAvatar } from "../../people/PersonAvatar";
import { cardSheet } from "./cardSheet";

interface Props {
  /**
   * Has to satisfy both the avatar and the lookup of the phone number. Without a person the card
   * draws nothing.
   */
  readonly person?: (Parameters<typeof PersonAvatar>[0]["person"] & Pick<Reachable, "phoneNumbers">) | null;
  readonly nameStyle?: StyleProp<TextStyle>;
  readonly style?: StyleProp<ViewStyle>;
}

/** The person who has made a request. */
export const PersonCard = ({ person, nameStyle, style }: Props) => {
  const styles = useDynamicStyleSheet(cardSheet);
  if (!person) return null;
  // An empty string stands for no number, and the line is then left out.
  const phone = getPersonPrimaryPhoneNumber(person);
  return (
    <View style={[styles.told, layout.row, style]}>
      <PersonAvatar person={person} size={56} />
      <View style={styles.texts}>
        <Text variant="h6" numberOfLines={1} style={nameStyle}>
          {getFullName(person)}
        </Text>
        {phone !== "" && <Text numberOfLines={1}>{phone}</Text>}
      </View>
    </View>
  );
};

const layout = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center", gap: 16 } });
