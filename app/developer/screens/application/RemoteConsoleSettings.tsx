const RemoteConsoleSettings = () => null;

export default RemoteConsoleSettings;
