import { usePromisePortal } from "../../components";
import { SingleSelectDrawer } from "../../components/SelectDrawer";
import { getComparator } from "../../core/records/comparator";
import { t } from "../../core/translator";
import { Item } from "./Item";
import type { MobileCarrier } from "./types";

interface Props {
  readonly title?: string;
  /** Id of the carrier. */
  readonly value?: string | null;
  readonly onChange: (carrierId: string) => void;
  readonly mobileCarriers: readonly MobileCarrier[];
  readonly disabled?: boolean;
  readonly error?: string | null;
}

export const MobileCarrierOption = ({
  title = t("Phone Carrier"),
  value,
  onChange,
  mobileCarriers,
  ...rest
}: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const current = mobileCarriers.find(({ id }) => id === value);
  const choose = async () => {
    const others = mobileCarriers
      .filter((carrier) => carrier !== current)
      .toSorted(getComparator(({ displayName }) => displayName));
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
      title,
      searchable: true,
      selected: value,
      options: [...(current ? [current] : []), ...others].map(({ id, displayName }) => ({
        value: id,
        label: displayName ?? "",
      })),
    });
    if (data) onChange(data.value);
  };
  return (
    <Item
      {...rest}
      title={title}
      description={current?.displayName ?? t("None")}
      onPress={() => void choose()}
    />
  );
};
