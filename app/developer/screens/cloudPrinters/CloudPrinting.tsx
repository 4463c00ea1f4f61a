const CloudPrinting = () => null;

export default CloudPrinting;
