import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Button, Divider } from "../../components";
import { DrawerHeader } from "../../components/Drawer/DrawerHeader";
import { t } from "../../core/translator";
import { AtPrintTimeActions } from "./AtPrintTimeActions";
import { AtPrintTimePreview } from "./AtPrintTimePreview";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { InPlaceOfInputs } from "./InPlaceOfInputs";
import { AtPrintTimeInputs } from "./inputs/AtPrintTimeInputs";
import { ProductEntry } from "./products/ProductEntry";
import { selectActiveNames } from "./state/atPrintTime";

export interface LayoutProps {
  readonly onClose: () => void;
  readonly onComplete: () => void;
}

/** On a phone the preview takes the place of the inputs and their keyboard. */
export const AtPrintTimePhone = ({ onClose, onComplete }: LayoutProps) => {
  const { isSelectingProduct } = useAtPrintTime();
  const title = useSelector(selectActiveNames);
  const [isPreviewOpen, setIsPreviewOpen] = useState(false);
  if (isSelectingProduct) return <ProductEntry />;
  if (isPreviewOpen) return <PrintPreviewModal title={title} close={() => setIsPreviewOpen(false)} />;
  return (
    <View style={styles.screen}>
      <DrawerHeader
        title={title}
        titleLines={0}
        onClose={onClose}
        rightItem={
          <Button asLink onPress={() => setIsPreviewOpen(true)}>
            {t("Preview")}
          </Button>
        }
      />
      <Divider />
      <AtPrintTimeInputs />
      <AtPrintTimeActions onComplete={onComplete} />
    </View>
  );
};

interface PreviewProps {
  readonly title?: string;
  readonly close: () => void;
}

const PrintPreviewModal = ({ title, close }: PreviewProps) => (
  <InPlaceOfInputs goBack={close}>
    <View style={styles.screen}>
      <DrawerHeader
        title={title}
        titleLines={0}
        closeIcon="arrow-left"
        onClose={close}
        rightItem={
          <Button asLink onPress={close}>
            {t("Edit")}
          </Button>
        }
      />
      <Divider />
      <AtPrintTimePreview />
    </View>
  </InPlaceOfInputs>
);

const styles = StyleSheet.create({ screen: { flex: 1 } });
