import type { ReactNode } from 'react';
import { AuthFrame } from '@/shell/AuthFrame';
import type { IconName } from '@/ui/Icon';

interface ConfirmationProps {
  icon?: IconName;
  title: string;
  body: string;
  children?: ReactNode;
}

/** What takes the place of a form that has been sent. */
export const Confirmation = ({ icon = 'check', title, body, children }: ConfirmationProps) => (
  <AuthFrame icon={icon} title={title} subtitle={body}>
    {children}
  </AuthFrame>
);
