const Usb = () => null;

export default Usb;
