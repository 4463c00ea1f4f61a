import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { t } from "../../../core/translator";
import type { AssignablePerson } from "../../state";

interface Assignment {
  readonly assignedId: string | null | undefined;
  readonly canShareAll: boolean | null | undefined;
  readonly rolesAssigned: readonly { readonly id: string }[] | null | undefined;
  /** Whom the lists are to be assigned to; null while nobody is chosen. */
  readonly selectedPerson: AssignablePerson | null;
}

/** A list goes to nobody who may not do it, and to nobody else once it has somebody. */
export const shouldRenderOverlay = ({
  assignedId,
  canShareAll,
  rolesAssigned,
  selectedPerson,
}: Assignment): boolean => {
  if (!selectedPerson) return false;
  if (assignedId) return true;
  const roles = selectedPerson.roles ?? [];
  return !canShareAll && !rolesAssigned?.some(({ id }) => roles.some((role) => role.id === id));
};

/** Covers a row, which then takes no tap. */
export const ListInstanceOverlay = ({ person }: { readonly person: AssignablePerson }) => (
  <View style={styles.veil}>
    <Text variant="subtitle1" numberOfLines={2} style={styles.text}>
      {t("Can't assign to %{firstName}, %{lastName}", {
        firstName: person.firstName ?? "",
        lastName: person.lastName ?? "",
      })}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  veil: {
    position: "absolute",
    inset: 0,
    alignItems: "center",
    justifyContent: "center",
    paddingHorizontal: 16,
    backgroundColor: "#3C3C3CD9",
  },
  text: { color: "#FFFFFF", textAlign: "center" },
});
