import { Pressable, ScrollView, StyleSheet } from "react-native";
import { type AppTheme, ListItem, Text, useDynamicStyleSheet } from "../../components";
import { t } from "../../core/translator";
import { getShortNames } from "../login/people";
import { type Person, getFullName } from "../person";
import { Avatar } from "./Avatar";
import { LoginModal, ModalSize, useModalSize } from "./LoginModal";

interface Props<Choice> {
  /** Filtered and sorted. */
  readonly people: readonly Choice[];
  /** Full names below each other, for many people; else a grid. */
  readonly asList: boolean;
  readonly onPress: (person: Choice) => void;
  readonly onBack: () => void;
}

export const SelectPerson = <Choice extends Pick<Person, "id" | "firstName" | "lastName">>({
  people,
  asList,
  onPress,
  onBack,
}: Props<Choice>) => {
  const styles = useDynamicStyleSheet(sheet);
  const isLarge = useModalSize() === ModalSize.LARGE;
  const names = getShortNames(people);
  return (
    <LoginModal title={t("Tap to Login")} headerIcon="arrow-left" onHeaderIconPress={onBack}>
      <ScrollView style={styles.scroll} contentContainerStyle={!asList && styles.grid}>
        {people.map((person, index) =>
          asList ? (
            <ListItem
              key={person.id}
              title={getFullName(person)}
              left={<Avatar person={person} size={40} />}
              onPress={() => onPress(person)}
            />
          ) : (
            <Pressable
              key={person.id}
              role="button"
              aria-label={getFullName(person)}
              onPress={() => onPress(person)}
              style={({ pressed }) => [
                styles.cell,
                isLarge ? styles.quarter : styles.third,
                pressed && styles.pressed,
              ]}
            >
              <Avatar person={person} size={isLarge ? 72 : 64} />
              <Text variant={isLarge ? "subtitle1" : "subtitle2"} numberOfLines={2} style={styles.name}>
                {names[index]}
              </Text>
            </Pressable>
          ),
        )}
      </ScrollView>
    </LoginModal>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    scroll: { flex: 1, borderTopWidth: 1, borderTopColor: colors.divider },
    grid: { flexDirection: "row", flexWrap: "wrap", padding: 8 },
    cell: { alignItems: "center", gap: 8, paddingVertical: 12, paddingHorizontal: 4, borderRadius: 12 },
    quarter: { width: "25%" },
    third: { width: "33.33%" },
    pressed: { backgroundColor: colors.blue50 },
    name: { textAlign: "center" },
  });
