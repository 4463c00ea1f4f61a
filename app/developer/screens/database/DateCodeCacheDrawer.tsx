/*
 * Lists the labels that have a cache and offers to delete it. The drawer deletes nothing itself:
 * it completes the popup with "delete-cache" and leaves the work to whoever opened it.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { Button, Divider, type PopupProps, Text, useAppTheme } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import type { LabelWithCache } from "./labelCaches";

/**
 * The type argument is the one result with which this popup can complete.
 */
interface Props extends PopupProps<"delete-cache"> {
  readonly labels: readonly LabelWithCache[];
}

/**
 * There are three ways out: closing the drawer itself cancels, the close button of the header
 * calls requestClose, and the delete button completes.
 */
export const DateCodeCacheDrawer = ({ labels, open, requestClose, cancel, complete }: Props) => {
  const { colors } = useAppTheme();
  // The id under the name tells labels of the same name apart.
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title="Label caches"
        onClose={requestClose}
        rightItem={
          <Button asLink onPress={() => complete("delete-cache")}>
            Delete cache
          </Button>
        }
      />
      <Divider />
      <FlatList
        data={labels}
        keyExtractor={({ id }) => id}
        ItemSeparatorComponent={Divider}
        renderItem={({ item: { id, productName } }) => (
          <View style={styles.row}>
            <Text>{productName}</Text>
            <Text variant="caption" style={{ color: colors.textMuted }}>
              {id}
            </Text>
          </View>
        )}
      />
    </Drawer>
  );
};

const styles = StyleSheet.create({ row: { gap: 4, paddingHorizontal: 16, paddingVertical: 12 } });
