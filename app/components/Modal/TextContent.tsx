import { Content } from "../DialogBox/parts";
import { Text } from "../Text";

export const TextContent = ({ text }: { readonly text: string }) => (
  <Content>
    <Text>{text}</Text>
  </Content>
);
