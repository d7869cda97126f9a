/*
 * Keeps the reader list's cache key and its fetch together for sharing.
 */
import { attendance } from '@/client/endpoints/attendance';

/**
 * The key begins with the pair RegisterSheet names in touches.
 */
export const readersQuery = {
  queryKey: ['attendance', 'biometric', 'devices'],
  queryFn: attendance.biometricDevices,
};
