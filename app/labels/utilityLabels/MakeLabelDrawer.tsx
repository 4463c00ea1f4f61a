import { type ReactNode, useState } from "react";
import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";

interface Props extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
  /** Something is still to be chosen. */
  readonly disabled?: boolean;
  /** A touch beside it takes nothing away that somebody wrote. */
  readonly isWritten?: boolean;
  /** Says itself what goes wrong, and answers whether the labels will come out. */
  readonly print: () => Promise<boolean>;
  /** Rows with what can be chosen. */
  readonly children: ReactNode;
}

/** Where people make a label and print it. It stays until a printer has taken that. */
export const MakeLabelDrawer = ({
  title,
  disabled = false,
  isWritten = false,
  print,
  open,
  requestClose,
  cancel,
  children,
}: Props) => {
  const [isPrinting, setIsPrinting] = useState(false);
  const printAndClose = async () => {
    setIsPrinting(true);
    if (await print()) requestClose();
    setIsPrinting(false);
  };
  return (
    <Drawer visible={open} onClose={cancel} canClose={async () => !isWritten} disableGestures={isWritten}>
      <Drawer.Header title={title} onClose={requestClose} />
      <Drawer.Content style={{ padding: 0, gap: 0 }}>{children}</Drawer.Content>
      <Drawer.FooterButton
        text={t("Print")}
        loading={isPrinting}
        disabled={disabled || isPrinting}
        onPress={() => void printAndClose()}
      />
    </Drawer>
  );
};
