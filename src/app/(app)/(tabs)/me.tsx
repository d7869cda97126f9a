import { MeScreen } from '@/shell/Me';

export default MeScreen;
