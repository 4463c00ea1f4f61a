import { StyleSheet } from "react-native";
import { Text } from "../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";
import { useEmployees } from "../../people/EmployeesContext";
import { nameMentioned, splitMentions } from "./mentions";

/** The text of a note, with the names of mentioned people. It can be selected to copy it. */
export const NoteText = ({ body }: { readonly body: string | null | undefined }) => {
  const styles = useDynamicStyleSheet(sheet);
  const employees = useEmployees();
  if (!body) return null;
  return (
    <Text selectable>
      {splitMentions(body).map((part, at) =>
        at % 2 === 0 ? (
          part
        ) : (
          <Text key={at} style={styles.mention}>
            {nameMentioned(part, employees)}
          </Text>
        ),
      )}
    </Text>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({ mention: { color: colors.primary, fontWeight: "600" } });
