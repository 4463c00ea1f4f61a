import { StyleSheet, View } from "react-native";
import { Divider, Heading, IconButton } from "../../components";
import { SearchInput } from "../../components/SearchInput";
import { t } from "../../core/translator";

interface Props {
  readonly title: string;
  /** The text that is searched for. Null while the search is closed. */
  readonly search: string | null;
  /** Marks a closed search that still counts. */
  readonly isSearchKept?: boolean;
  readonly onSearch: (search: string | null) => void;
  /** Leaves the folder or the search. Absent at the top, where there is nothing to leave. */
  readonly onBack?: () => void;
  readonly onClose: () => void;
}

export const ListTemplatesHeader = ({ title, search, isSearchKept, onSearch, onBack, onClose }: Props) => (
  <>
    <View style={styles.row}>
      {onBack ? (
        <IconButton key="back" iconName="arrow-left" accessibilityLabel={t("Back button")} onPress={onBack} />
      ) : (
        <IconButton iconName="close" accessibilityLabel={t("Close")} onPress={onClose} />
      )}
      {search === null ? (
        <>
          <Heading key={title} variant="h6" numberOfLines={2} style={styles.title}>
            {title}
          </Heading>
          <IconButton
            iconName="magnify"
            accessibilityLabel={t("Search")}
            activated={isSearchKept}
            onPress={() => onSearch("")}
          />
        </>
      ) : (
        <SearchInput
          takesFocus
          placeholder={t("Search...")}
          value={search}
          onChangeText={onSearch}
          onClose={search === "" ? () => onSearch(null) : undefined}
        />
      )}
    </View>
    <Divider />
  </>
);

const styles = StyleSheet.create({
  row: { minHeight: 64, flexDirection: "row", alignItems: "center", gap: 8, paddingHorizontal: 8 },
  title: { flex: 1 },
});
