import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import {
  type AppTheme,
  EmptyState,
  ROWS_COLUMN,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components";
import { DEFAULT_MARGIN, FAB } from "../../../components/FAB";
import { SearchInput } from "../../../components/SearchInput";
import { SwitchRow } from "../../../components/settingsRows";
import { useSave } from "../../../graphql/client";
import { type FeatureToggles, selectFeatureToggles } from "../../../state/featureToggles";
import { useRead } from "../../components/useRead";
import { AddFeatureToggleModal } from "./AddFeatureToggleModal";
import { overrideToggle, readOverrides, revertOverrides } from "./toggleOverrides";

const findToggles = (toggles: FeatureToggles, searchText: string) =>
  Object.entries(toggles)
    .filter(([name]) => name.toLowerCase().includes(searchText.toLowerCase()))
    .map(([name, value]) => ({ name, isOn: Number(value) === 1 }))
    .toSorted((one, other) => one.name.localeCompare(other.name, undefined, { numeric: true }));

/** Switches features on and off for this device alone. */
const FeatureTogglesTools = () => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const toggles = useSelector(selectFeatureToggles);
  const [searchText, setSearchText] = useState("");
  const [isAdding, setIsAdding] = useState(false);
  const { data: overrides, retry: readAgain } = useRead(readOverrides);
  const override = useSave(
    async (_, name: string, isOn: boolean) => {
      await overrideToggle(name, isOn);
      setIsAdding(false);
      readAgain();
    },
    { event: "FEATURE_TOGGLE_NOT_SET", text: "The toggle could not be set.", isTap: true },
  );
  const revert = useSave(
    async () => {
      await revertOverrides();
      readAgain();
    },
    { event: "FEATURE_TOGGLES_NOT_REVERTED", text: "The server's values could not be brought back." },
  );
  return (
    <View style={styles.page}>
      <FlatList
        data={findToggles(toggles, searchText)}
        keyExtractor={({ name }) => name}
        contentContainerStyle={ROWS_COLUMN}
        stickyHeaderIndices={[0]}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={
          <View style={styles.search}>
            <SearchInput placeholder="Search" value={searchText} onChangeText={setSearchText} />
          </View>
        }
        ListEmptyComponent={<EmptyState header="No toggles found" />}
        ListFooterComponent={<View style={styles.foot} />}
        renderItem={({ item: { name, isOn } }) => (
          <SwitchRow
            name={name}
            title={name}
            details={overrides?.includes(name) ? "Set on this device" : undefined}
            value={isOn}
            onSwitchChange={(_, next) => void override.save(name, next)}
          />
        )}
      />
      {overrides !== null && overrides.length > 0 && (
        <FAB
          icon="undo-variant"
          accessibilityLabel="Back to the server's values"
          position="bottom-right"
          color={colors.white1}
          loading={revert.isSaving}
          onPress={() => void revert.save()}
          style={styles.undo}
        />
      )}
      <FAB
        icon="plus"
        accessibilityLabel="Add feature toggle"
        position="bottom-right"
        color={colors.white1}
        onPress={() => setIsAdding(true)}
        style={styles.add}
      />
      {isAdding && (
        <AddFeatureToggleModal
          cancel={() => setIsAdding(false)}
          complete={(key) => void override.save(key, true)}
        />
      )}
    </View>
  );
};

export default FeatureTogglesTools;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { flex: 1, backgroundColor: colors.surface },
    search: { flexDirection: "row", padding: 16, backgroundColor: colors.surface },
    // Room to scroll the last rows clear of the buttons.
    foot: { height: 200 },
    add: { backgroundColor: colors.blue500 },
    undo: { right: DEFAULT_MARGIN + 80, backgroundColor: colors.red500 },
  });
