import { StyleSheet, View } from "react-native";
import { Text, type TextVariant } from "../../components";
import { getFullName, type Named } from "../../core/text/names";
import { t } from "../../core/translator";
import { isClockedIn, isOnBreak } from "../rules/punchState";
import type { ClockedPerson } from "../rules/types";

const CLOCK_IN = "As an Admin, you may Clock In for *%{name}* without typing in a **PIN** number.";
const CLOCK_OUT =
  "As an Admin, you may Clock Out or Enter Break for *%{name}* without typing in a **PIN** number.";
const END_BREAK = "As an Admin, you may End Break for *%{name}* without typing in a **PIN** number.";

const getText = (person: ClockedPerson): string => {
  if (!isClockedIn(person)) return t(CLOCK_IN);
  return isOnBreak(person) ? t(END_BREAK) : t(CLOCK_OUT);
};

interface Props {
  readonly person: Named & ClockedPerson;
  readonly variant: TextVariant;
}

/** Shown in place of the PIN pad. */
export const AdminMessage = ({ person, variant }: Props) => {
  // Puts the name on a line of its own. It is filled in only below, since a name may have asterisks too.
  const text = getText(person).replace(/\s*\*%\{name\}\*\s*/, "*\n%{name}\n*");
  /** Texts between asterisks are bold. After the split they are at the odd positions. */
  const parts = text.split(/\*+/);
  return (
    <View style={styles.box}>
      <Text variant={variant} style={styles.text}>
        {parts.map((part, index) =>
          index % 2 === 0 ? (
            part
          ) : (
            <Text key={part} variant={variant} style={styles.strong}>
              {part.replace("%{name}", () => getFullName(person))}
            </Text>
          ),
        )}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  box: { alignSelf: "stretch", padding: 20 },
  text: { textAlign: "center" },
  strong: { fontWeight: "700" },
});
