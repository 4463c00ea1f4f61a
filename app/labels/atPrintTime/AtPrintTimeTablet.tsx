import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Divider } from "../../components";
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
          <View style={styles.inputs}>
            <AtPrintTimeInputs />
            <AtPrintTimeActions onComplete={onComplete} />
          </View>
        )
      }
    />
  );
};

const styles = StyleSheet.create({ inputs: { flex: 1 } });
