import { Icon, ListItem } from "../../components";
import { getTexts } from "../../listEngine/kit/texts";
import { getListIconBySubType } from "./templateIcon";

interface Props {
  readonly listTemplate: {
    readonly title?: string | null;
    readonly localizedTitles?: Parameters<typeof getTexts>[1];
    readonly subListType?: string | null;
  };
  readonly onPress: () => void;
  readonly disabled?: boolean;
}

export const ListTemplateRow = ({ listTemplate, onPress, disabled }: Props) => (
  <ListItem
    title={getTexts(listTemplate.title, listTemplate.localizedTitles).primary}
    left={<Icon name={getListIconBySubType(listTemplate.subListType)} />}
    onPress={onPress}
    disabled={disabled}
  />
);
