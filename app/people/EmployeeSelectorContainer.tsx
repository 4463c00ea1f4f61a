import { useState } from "react";
import { FlatList, StyleSheet } from "react-native";
import { Divider, EmptyState, ListItem, type PopupProps } from "../components";
import { Drawer } from "../components/Drawer";
import { NoMatch } from "../components/SelectDrawer/NoMatch";
import { getFullName } from "../core/text/names";
import { findByWords } from "../core/text/search";
import { t } from "../core/translator";
import { QueryState } from "../graphql/client";
import { type Employee, useEmployeesQuery } from "./EmployeesContext";
import { PersonAvatar } from "./PersonAvatar";

/** Leaves out people who are inactive, have no role or lack a name. */
export const getValidEmployees = (employees: readonly Employee[] | null): readonly Employee[] =>
  (employees ?? []).filter(
    ({ roles, firstName, lastName, isActive }) => isActive && roles?.length && firstName && lastName,
  );

interface Props extends PopupProps {
  readonly onChange: (choice: { readonly value: string }) => void;
}

export const EmployeeSelectorContainer = ({ onChange, open, cancel, requestClose }: Props) => {
  const { employees, query } = useEmployeesQuery();
  const [search, setSearch] = useState("");
  const choose = (value: string) => {
    onChange({ value });
    requestClose();
  };
  const nobody = <EmptyState caption={t("There is nobody to choose.")} />;
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={t("Select a person")}
        onClose={requestClose}
        searchable
        searchValue={search}
        onSearchChange={setSearch}
      />
      <Divider />
      <FlatList
        data={findByWords(getValidEmployees(employees), getFullName, search)}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <ListItem
            title={getFullName(item)}
            left={<PersonAvatar person={item} size={40} />}
            right={null}
            onPress={() => choose(item.id)}
          />
        )}
        ListEmptyComponent={
          <QueryState query={query} data={employees} empty={nobody}>
            {() => (search ? <NoMatch /> : nobody)}
          </QueryState>
        }
        initialNumToRender={16}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.list}
      />
    </Drawer>
  );
};

const styles = StyleSheet.create({ list: { flexGrow: 1 } });
