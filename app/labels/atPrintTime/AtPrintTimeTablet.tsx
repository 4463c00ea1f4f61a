import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Divider, Orientation, useDimensions } from "../../components";
import { DrawerHeader } from "../../components/Drawer/DrawerHeader";
import { AtPrintTimeActions } from "./AtPrintTimeActions";
import type { LayoutProps } from "./AtPrintTimePhone";
import { AtPrintTimePreview } from "./AtPrintTimePreview";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { AtPrintTimeInputs } from "./inputs/AtPrintTimeInputs";
import { ProductEntry } from "./products/ProductEntry";
import { ResizablePanes } from "./ResizablePanes";
import { selectActiveLabel } from "./state/atPrintTime";

/** The preview follows beside the inputs. */
export const AtPrintTimeTablet = ({ onClose, onComplete }: LayoutProps) => {
  const { isSelectingProduct } = useAtPrintTime();
  const title = useSelector(selectActiveLabel)?.name;
  const isPortrait = useDimensions().orientation === Orientation.Portrait;
  return (
    <ResizablePanes
      main={
        <>
          <DrawerHeader title={title} onClose={onClose} />
          <Divider />
          <AtPrintTimePreview />
        </>
      }
      side={
        isSelectingProduct ? (
          <ProductEntry />
        ) : (
          <View style={[styles.inputs, isPortrait && styles.sideBySide]}>
            <View style={styles.list}>
              <AtPrintTimeInputs />
            </View>
            <View style={isPortrait && styles.actions}>
              <AtPrintTimeActions onComplete={onComplete} />
            </View>
          </View>
        )
      }
    />
  );
};

const styles = StyleSheet.create({
  inputs: { flex: 1 },
  list: { flex: 2 },
  // The pane is too low there for one above the other.
  sideBySide: { flexDirection: "row" },
  actions: { flex: 3, justifyContent: "flex-end" },
});
