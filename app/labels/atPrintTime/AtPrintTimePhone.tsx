/*
 * Lays out the at-print-time flow for a narrow screen, where one of three views is shown at a
 * time: the product list, the preview, or the inputs with their actions. The shared flow context
 * decides on the product list, while the preview is a local switch that the header buttons flip.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Divider } from "../../components";
import { t } from "../../core/translator";
import { AtPrintTimeActions } from "./AtPrintTimeActions";
import { AtPrintTimeHeader } from "./AtPrintTimeHeader";
import { AtPrintTimePreview } from "./AtPrintTimePreview";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { InPlaceOfInputs } from "./InPlaceOfInputs";
import { AtPrintTimeInputs } from "./inputs/AtPrintTimeInputs";
import { ProductEntry } from "./products/ProductEntry";

export interface LayoutProps {
  readonly onClose: () => void;
  readonly onComplete: () => void;
}

/** On a phone the preview takes the place of the inputs and their keyboard. */
export const AtPrintTimePhone = ({ onClose, onComplete }: LayoutProps) => {
  const { isSelectingProduct } = useAtPrintTime();
  const [isPreviewOpen, setIsPreviewOpen] = useState(false);
  // The early returns stand below both hooks, as React needs the same hooks in each render. The
  // product list wins over an open preview, which is back once the list closes, since its state
  // stays here.
  if (isSelectingProduct) return <ProductEntry />;
  if (isPreviewOpen) return <PrintPreviewModal close={() => setIsPreviewOpen(false)} />;
  return (
    <View style={styles.screen}>
      <AtPrintTimeHeader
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

const PrintPreviewModal = ({ close }: { readonly close: () => void }) => (
  <InPlaceOfInputs goBack={close}>
    <View style={styles.screen}>
      <AtPrintTimeHeader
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
