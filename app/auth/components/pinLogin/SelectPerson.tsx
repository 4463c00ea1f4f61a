import { FlatList, Pressable, ScrollView, StyleSheet } from "react-native";
import { type AppTheme, Divider, ListItem, Text, useDynamicStyleSheet } from "../../../components";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { PersonAvatar } from "../../../people/PersonAvatar";
import { type Person } from "../../../state/auth/person";
import { getShortNames } from "../../login/people";
import { LoginModal, ModalSize, useModalSize } from "./LoginModal";

type Choice = Pick<Person, "id" | "firstName" | "lastName" | "profilePic">;

interface PeopleProps<Item> {
  /** Sorted, and without those who don't match the letter. */
  readonly people: readonly Item[];
  readonly onPress: (person: Item) => void;
}

interface Props<Item> extends PeopleProps<Item> {
  /** Shows a list of full names, for many people, and not a grid of faces. */
  readonly asList: boolean;
  /** Absent when the login begins with this step. */
  readonly onBack?: () => void;
  readonly cancel: () => void;
}

/** How many faces fit on the card. */
export const FACES: Readonly<Record<ModalSize, number>> = {
  [ModalSize.SMALL]: 6,
  [ModalSize.MEDIUM]: 9,
  [ModalSize.LARGE]: 12,
};

export const SelectPerson = <Item extends Choice>({ asList, onBack, cancel, ...rest }: Props<Item>) => (
  <LoginModal title={t("Tap to Login")} cancel={cancel} onBack={onBack}>
    <Divider />
    {asList ? <PeopleList {...rest} /> : <AvatarGrid {...rest} />}
  </LoginModal>
);

const PeopleList = <Item extends Choice>({ people, onPress }: PeopleProps<Item>) => (
  <FlatList
    data={people}
    keyExtractor={({ id }) => id}
    ItemSeparatorComponent={Divider}
    renderItem={({ item }) => (
      <ListItem
        title={getFullName(item)}
        left={<PersonAvatar person={item} size={40} />}
        onPress={() => onPress(item)}
      />
    )}
  />
);

const AvatarGrid = <Item extends Choice>({ people, onPress }: PeopleProps<Item>) => {
  const styles = useDynamicStyleSheet(sheet);
  const isLarge = useModalSize() === ModalSize.LARGE;
  const names = getShortNames(people);
  return (
    <ScrollView style={styles.scroll} contentContainerStyle={styles.grid}>
      {people.map((person, index) => (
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
          <PersonAvatar person={person} size={isLarge ? 72 : 64} />
          <Text variant={isLarge ? "subtitle1" : "subtitle2"} numberOfLines={2} style={styles.name}>
            {names[index]}
          </Text>
        </Pressable>
      ))}
    </ScrollView>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    scroll: { flex: 1 },
    grid: { flexDirection: "row", flexWrap: "wrap", paddingHorizontal: 8, paddingVertical: 4 },
    cell: { alignItems: "center", gap: 8, paddingVertical: 10, paddingHorizontal: 4, borderRadius: 12 },
    quarter: { width: "25%" },
    third: { width: "33.33%", minWidth: 80 },
    pressed: { backgroundColor: colors.blue50 },
    name: { textAlign: "center" },
  });
