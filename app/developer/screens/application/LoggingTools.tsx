const LoggingTools = () => null;

export default LoggingTools;
