export { OnboardingResume as default } from '@/features/onboarding/OnboardingResume'
